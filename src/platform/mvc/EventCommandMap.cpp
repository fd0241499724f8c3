#include "mvc/EventCommandMap.h"

namespace poker {

EventCommandMap::Mapping& EventCommandMap::add(Trigger& trigger, TypeId command) {
    auto mapping = make<Mapping>();
    mapping->command_ = command;
    for (Ref<Mapping>& old : trigger.mappings) {
        if (old->command_ != command) continue;
        old->isRemoved_ = true;
        old = mapping;
        return *mapping;
    }
    trigger.mappings.push_back(mapping);
    return *mapping;
}

void EventCommandMap::remove(const TriggerKey& key, TypeId command) {
    const auto trigger = triggers_.find(key);
    if (trigger == triggers_.end()) return;
    std::erase_if(trigger->second->mappings, [&](const Ref<Mapping>& mapping) {
        if (mapping->command_ != command) return false;
        mapping->isRemoved_ = true;
        return true;
    });
    if (!trigger->second->mappings.empty()) return;
    trigger->second->listener->remove();
    triggers_.erase(trigger);
}

void EventCommandMap::run(const TriggerKey& key, const Payload& event) {
    const auto trigger = triggers_.find(key);
    if (trigger == triggers_.end()) return;
    const std::vector<Ref<Mapping>> mappings = trigger->second->mappings;
    for (const Ref<Mapping>& mapping : mappings) {
        if (mapping->isRemoved_) continue;
        if (mapping->isOneAtATime_ && mapping->isRunning_(*held_)) continue;
        Ref<Command> command;
        {
            const PayloadScope scope(*injector_, {event});
            if (!guardsApprove(mapping->guards_, *injector_)) continue;
            if (mapping->isOnce_) remove(key, mapping->command_);
            command = mapping->create_(*injector_);
        }
        command->run();
    }
}

} // namespace poker
