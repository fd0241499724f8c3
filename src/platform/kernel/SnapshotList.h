#pragma once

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
class RegistrationList {
public:
    void add(Ref<Registration> entry);
    bool isEmpty() const;
    void clear();

protected:
    struct Entries : Object {
        std::vector<Ref<Registration>> all;
        int running = 0;
    };
    struct Running {
        explicit Running(Entries& list) : entries(list) { ++entries.running; }
        ~Running() { --entries.running; }
        Entries& entries;
    };

    Ref<Entries> entries_;
};

// The same for one kind of entry.
template <class Entry>
class SnapshotList : public RegistrationList {
public:
    template <class Matches>
    Entry* find(Matches matches) const {
        if (!entries_) return nullptr;
        for (const Ref<Registration>& held : entries_->all) {
            auto& entry = static_cast<Entry&>(*held);
            if (!entry.isEnded() && matches(entry)) return &entry;
        }
        return nullptr;
    }

    // Safe even when a handler destroys the list.
    template <class Call>
    void forEach(Call call) const {
        const Ref<Entries> entries = entries_;
        if (!entries) return;
        const Running running(*entries);
        for (const Ref<Registration>& held : entries->all) {
            auto& entry = static_cast<Entry&>(*held);
            if (entry.isEnded()) continue;
            if (entry.once) entry.remove();
            if (!call(entry)) return;
        }
    }
};

} // namespace poker
