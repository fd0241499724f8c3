#include "kit/ListCollection.h"

#include <algorithm>
#include <unordered_map>

namespace poker {

int ItemMoves::nowAt(int place) const {
    if (places_)
        return place < static_cast<int>(places_->size()) ? (*places_)[static_cast<std::size_t>(place)] : -1;
    if (place == from_) return to_;
    const int without = from_ >= 0 && place > from_ ? place - 1 : place;
    return to_ >= 0 && without >= to_ ? without + 1 : without;
}

std::vector<int> CollectionEvent::nowAt(const std::vector<int>& places) const {
    std::vector<int> now;
    for (const int place : places) {
        if (const int left = nowAt(place); left >= 0) now.push_back(left);
    }
    std::sort(now.begin(), now.end());
    return now;
}

void ListCollection::refresh() {
    shown_.clear();
    for (std::size_t i = 0; i < source_.size(); ++i) {
        if (isShown(source_[i])) shown_.push_back(i);
    }
    if (isBefore_) {
        std::stable_sort(shown_.begin(), shown_.end(),
                         [this](std::size_t a, std::size_t b) { return isBefore_(source_[a], source_[b]); });
    }
}

void ListCollection::rearrange(const EventName<CollectionEvent>& name) {
    const std::vector<std::size_t> before = shown_;
    refresh();
    std::vector<int> now(source_.size(), -1);
    for (std::size_t i = 0; i < shown_.size(); ++i)
        now[shown_[i]] = static_cast<int>(i);
    std::vector<int> places;
    for (const std::size_t place : before)
        places.push_back(now[place]);
    tell(name, -1, ItemMoves(std::move(places)));
}

// Puts an item of the source where filter and order want it among those that show.
std::size_t ListCollection::show(std::size_t place) {
    const auto next = std::find_if(shown_.begin(), shown_.end(), [&](std::size_t other) {
        if (isBefore_ && isBefore_(source_[place], source_[other])) return true;
        return other > place && !(isBefore_ && isBefore_(source_[other], source_[place]));
    });
    const auto index = next - shown_.begin(); // the list may move as it grows
    shown_.insert(next, place);
    return static_cast<std::size_t>(index);
}

void ListCollection::tell(const EventName<CollectionEvent>& name, int index, ItemMoves moves) {
    const Ref<ListCollection> self(this);
    raise(name, index, moves);
    raise(CollectionEvent::CHANGE, index, moves);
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
    for (std::size_t& other : shown_)
        other += other >= place ? 1 : 0;
    if (!isShown(source_[place])) return;
    const int shown = static_cast<int>(show(place));
    tell(CollectionEvent::ADD_ITEM, shown, {-1, shown});
}

void ListCollection::removeAt(std::size_t index) {
    const std::size_t place = shown_.at(index);
    source_.erase(source_.begin() + static_cast<std::ptrdiff_t>(place));
    shown_.erase(shown_.begin() + static_cast<std::ptrdiff_t>(index));
    for (std::size_t& other : shown_)
        other -= other > place ? 1 : 0;
    tell(CollectionEvent::REMOVE_ITEM, static_cast<int>(index), {static_cast<int>(index), -1});
}

void ListCollection::removeAll() {
    if (source_.empty()) return;
    source_.clear();
    shown_.clear();
    tell(CollectionEvent::REMOVE_ALL, -1, ItemMoves(std::vector<int>()));
}

void ListCollection::updateAt(std::size_t index) {
    raise(CollectionEvent::UPDATE_ITEM, static_cast<int>(index));
}

void ListCollection::update(std::size_t index, Any item) {
    source_[shown_.at(index)] = std::move(item);
    updateAt(index);
}

void ListCollection::reset(std::vector<Any> items) {
    const std::vector<std::size_t> before = std::exchange(shown_, {});
    const std::vector<Any> old = std::exchange(source_, std::move(items));
    refresh();
    std::unordered_map<const Object*, int> now{{nullptr, -1}};
    for (std::size_t i = 0; i < shown_.size(); ++i)
        now.emplace(at(i).object(), static_cast<int>(i));
    std::vector<int> places;
    for (const std::size_t place : before) {
        const auto found = now.find(old[place].object());
        places.push_back(found == now.end() ? -1 : found->second);
    }
    tell(CollectionEvent::RESET, -1, ItemMoves(std::move(places)));
}

void ListCollection::setFilter(std::function<bool(const Any&)> filter) {
    filter_ = std::move(filter);
    rearrange(CollectionEvent::FILTER_CHANGE);
}

void ListCollection::setSort(std::function<bool(const Any&, const Any&)> isBefore) {
    isBefore_ = std::move(isBefore);
    rearrange(CollectionEvent::SORT_CHANGE);
}

} // namespace poker
