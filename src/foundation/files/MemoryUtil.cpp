#include "foundation/files/MemoryUtil.h"

#include <algorithm>

#include "kernel/Trace.h"

namespace poker::foundation {

void ConsoleLogger::log(std::string_view message) {
    trace("ConsoleLogger: " + std::string(message));
}

MemoryUtil::MemoryUtil() : logger_(trace) {
    timer_.ticked.add(bind(this, &MemoryUtil::check));
    timer_.start();
}

MemoryUtil& MemoryUtil::getInstance() {
    static const Ref<MemoryUtil> instance = make<MemoryUtil>();
    return *instance;
}

void MemoryUtil::track(Object* object, std::string label) {
    const std::string text = Any(Ref<Object>(object)).text();
    if (!object) {
        log("object is null: [" + label + "] => " + text);
        return;
    }
    if (label.empty()) label = text;
    log("track: " + label + " => " + text);
    tracked_.push_back({Weak<Object>(object), std::move(label)});
}

void MemoryUtil::check() {
    std::vector<std::string> ended;
    std::erase_if(tracked_, [&](const Tracked& tracked) {
        if (!tracked.object) ended.push_back(tracked.label);
        return !tracked.object;
    });
    for (const std::string& label : ended)
        log("collect: [" + label + "]");
}

std::string MemoryUtil::countText() const {
    return std::to_string(std::count_if(tracked_.begin(), tracked_.end(),
                                        [](const Tracked& tracked) { return bool(tracked.object); }));
}

// Objects end by themselves here, so there is no memory to reclaim first.
void MemoryUtil::collect() {
    log("Collection starts, objects: " + countText());
    check();
    log("Collection complete, objects: " + countText());
}

} // namespace poker::foundation
