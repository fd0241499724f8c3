#include "kit/ListCollection.h"

#include <algorithm>

namespace poker {

void ListCollection::refresh() {
    shown_.clear();
    for (std::size_t i = 0; i < source_.size(); ++i) {
        if (!filter_ || filter_(source_[i])) shown_.push_back(i);
    }
    if (isBefore_) {
        std::stable_sort(shown_.begin(), shown_.end(),
                         [this](std::size_t a, std::size_t b) { return isBefore_(source_[a], source_[b]); });
    }
}

void ListCollection::tell(const EventName<CollectionEvent>& name, int index) {
    const Ref<ListCollection> self(this);
    raise(name, index);
    raise(CollectionEvent::CHANGE, index);
}

int ListCollection::indexOf(const std::function<bool(const Any&)>& matches) const {
    for (std::size_t i = 0; i < shown_.size(); ++i) {
        if (matches(at(i))) return static_cast<int>(i);
    }
    return -1;
}

void ListCollection::addAt(Any item, std::size_t index) {
    const std::size_t place = index < shown_.size() ? shown_[index] : source_.size();
    source_.insert(source_.begin() + static_cast<std::ptrdiff_t>(place), std::move(item));
    refresh();
    const auto shown = std::find(shown_.begin(), shown_.end(), place);
    if (shown != shown_.end()) tell(CollectionEvent::ADD_ITEM, static_cast<int>(shown - shown_.begin()));
}

void ListCollection::removeAt(std::size_t index) {
    source_.erase(source_.begin() + static_cast<std::ptrdiff_t>(shown_.at(index)));
    refresh();
    tell(CollectionEvent::REMOVE_ITEM, static_cast<int>(index));
}

void ListCollection::removeAll() {
    if (source_.empty()) return;
    source_.clear();
    shown_.clear();
    tell(CollectionEvent::REMOVE_ALL);
}

void ListCollection::replace(std::size_t index, Any item) {
    source_[shown_.at(index)] = std::move(item);
    refresh();
    tell(CollectionEvent::REPLACE_ITEM, static_cast<int>(index));
}

void ListCollection::updateAt(std::size_t index) {
    raise(CollectionEvent::UPDATE_ITEM, static_cast<int>(index));
}

void ListCollection::reset(std::vector<Any> items) {
    source_ = std::move(items);
    refresh();
    tell(CollectionEvent::RESET);
}

void ListCollection::setFilter(std::function<bool(const Any&)> filter) {
    filter_ = std::move(filter);
    refresh();
    tell(CollectionEvent::FILTER_CHANGE);
}

void ListCollection::setSort(std::function<bool(const Any&, const Any&)> isBefore) {
    isBefore_ = std::move(isBefore);
    refresh();
    tell(CollectionEvent::SORT_CHANGE);
}

} // namespace poker
