#pragma once

#include "kernel/Callback.h"
#include "kernel/SnapshotList.h"

namespace poker {

// Calls its listeners at once, by priority. A listener is held once.
template <class... Args>
class Signal {
public:
    using Listener = Callback<Args...>;

    Ref<Registration> add(Listener listener, int priority = 0) {
        return add(std::move(listener), priority, false);
    }
    Ref<Registration> addOnce(Listener listener, int priority = 0) {
        return add(std::move(listener), priority, true);
    }
    void remove(const Listener& listener) {
        if (Entry* entry = find(listener)) entry->remove();
    }
    void removeAll() { listeners_.clear(); }
    bool hasListeners() const { return !listeners_.isEmpty(); }

    void dispatch(Args... args) const {
        listeners_.forEach([&](Entry& entry) {
            entry.listener(args...);
            return true;
        });
    }

private:
    struct Entry final : Registration {
        explicit Entry(Listener callback) : listener(std::move(callback)) {}
        bool isEnded() const noexcept override { return Registration::isEnded() || listener.isEnded(); }
        Listener listener;
    };

    Entry* find(const Listener& listener) const {
        return listeners_.find([&](const Entry& entry) { return entry.listener == listener; });
    }
    Ref<Registration> add(Listener listener, int priority, bool once) {
        if (Entry* entry = find(listener)) return Ref<Registration>(entry);
        auto entry = make<Entry>(std::move(listener));
        entry->priority = priority;
        entry->once = once;
        listeners_.add(entry);
        return entry;
    }

    SnapshotList<Entry> listeners_;
};

} // namespace poker
