#pragma once

#include <algorithm>
#include <vector>

#include "kernel/Object.h"

namespace poker {

// One place in a list of handlers.
class Registration : public Object {
public:
    // The handler is not called any more; also ends a registration that an event is just being handed to.
    void remove() noexcept { removed_ = true; }
    virtual bool isEnded() const noexcept { return removed_; }

    int priority = 0;
    bool once = false;

private:
    bool removed_ = false;
};

// Handlers in order of priority and then of adding. While they run the list may change: those added meanwhile
// wait for the next run, those removed or ended are skipped.
template <class Entry>
class SnapshotList {
public:
    void add(Ref<Entry> entry) {
        Entries& entries = writable();
        std::erase_if(entries.all, [](const Ref<Entry>& old) { return old->isEnded(); });
        const auto place = std::find_if(entries.all.begin(), entries.all.end(), [&](const Ref<Entry>& other) {
            return other->priority < entry->priority;
        });
        entries.all.insert(place, std::move(entry));
    }

    template <class Matches>
    Entry* find(Matches matches) const {
        if (!entries_) return nullptr;
        for (const Ref<Entry>& entry : entries_->all) {
            if (!entry->isEnded() && matches(*entry)) return entry.get();
        }
        return nullptr;
    }

    bool isEmpty() const {
        return !find([](const Entry&) { return true; });
    }

    void clear() {
        if (entries_) {
            for (const Ref<Entry>& entry : entries_->all)
                entry->remove();
        }
        entries_ = nullptr;
    }

    // Safe even when a handler destroys the list.
    template <class Call>
    void forEach(Call call) const {
        const Ref<Entries> entries = entries_;
        if (!entries) return;
        const Running running(*entries);
        for (const Ref<Entry>& entry : entries->all) {
            if (entry->isEnded()) continue;
            if (entry->once) entry->remove();
            if (!call(*entry)) return;
        }
    }

private:
    struct Entries : Object {
        std::vector<Ref<Entry>> all;
        int running = 0;
    };
    struct Running {
        explicit Running(Entries& list) : entries(list) { ++entries.running; }
        ~Running() { --entries.running; }
        Entries& entries;
    };

    Entries& writable() {
        if (!entries_) {
            entries_ = make<Entries>();
        } else if (entries_->running) {
            const Ref<Entries> old = entries_;
            entries_ = make<Entries>();
            entries_->all = old->all;
        }
        return *entries_;
    }

    Ref<Entries> entries_;
};

} // namespace poker
