#include "mvc/MediatorMap.h"

#include <algorithm>

namespace poker {

bool MediatorMap::Mapper::matches(Object& view) const {
    return std::all_of(types_.begin(), types_.end(), [&](const Type& type) { return type.matches(view); }) &&
           std::none_of(excluded_.begin(), excluded_.end(), [&](auto excluded) { return excluded(view); });
}

const std::vector<std::size_t>& MediatorMap::matchesOf(Object& view) {
    const auto [place, isNew] = matches_.try_emplace(typeid(view));
    if (isNew) {
        for (std::size_t i = 0; i < mappings_.size(); ++i) {
            if (mappings_[i].matches(view)) place->second.push_back(i);
        }
    }
    return place->second;
}

void MediatorMap::mediate(Object& view) {
    const std::vector<std::size_t>& matches = matchesOf(view);
    if (matches.empty() || mediators_.contains(&view)) return;
    const Ref<Object> keep(&view);
    mediators_[&view];
    for (const std::size_t index : std::vector(matches)) {
        Ref<Mediator> mediator;
        {
            std::vector<Payload> offered;
            for (const Mapper::Type& type : mappings_[index].types_)
                offered.push_back(type.offer(view));
            const PayloadScope scope(*injector_, offered, &view);
            mediator = mappings_[index].create_(*injector_);
        }
        // A mediator may take the view off the stage as it starts.
        const auto held = mediators_.find(&view);
        if (held == mediators_.end()) return;
        held->second.push_back(mediator);
        mediator->initialize();
    }
}

void MediatorMap::unmediate(Object& view) {
    const auto held = mediators_.find(&view);
    if (held == mediators_.end()) return;
    const std::vector<Ref<Mediator>> mediators = std::move(held->second);
    mediators_.erase(held);
    for (const Ref<Mediator>& mediator : mediators) {
        mediator->destroy();
        mediator->endSubscriptions();
    }
}

} // namespace poker
