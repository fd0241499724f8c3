#include "kernel/SnapshotList.h"

#include <algorithm>

namespace poker {

void RegistrationList::add(Ref<Registration> entry) {
    if (!entries_) {
        entries_ = make<Entries>();
    } else if (entries_->running) {
        const Ref<Entries> old = entries_;
        entries_ = make<Entries>();
        entries_->all = old->all;
    }
    std::vector<Ref<Registration>>& all = entries_->all;
    std::erase_if(all, [](const Ref<Registration>& old) { return old->isEnded(); });
    const auto place = std::find_if(all.begin(), all.end(),
                                    [&](const auto& other) { return other->priority < entry->priority; });
    all.insert(place, std::move(entry));
}

bool RegistrationList::isEmpty() const {
    return !entries_ || std::all_of(entries_->all.begin(), entries_->all.end(),
                                    [](const auto& entry) { return entry->isEnded(); });
}

void RegistrationList::clear() {
    if (entries_) {
        for (const Ref<Registration>& entry : entries_->all)
            entry->remove();
    }
    entries_ = nullptr;
}

} // namespace poker
