#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "kernel/Error.h"
#include "kernel/EventDispatcher.h"

namespace poker {

// What happened to a collection; the index is the item's, -1 where it concerns them all.
class CollectionEvent : public Event {
public:
    explicit CollectionEvent(EventType type, int index = -1) : Event(type), index(index) {}
    int index;

    static constexpr EventName<CollectionEvent> CHANGE{"change"}; // follows each of the others
    static constexpr EventName<CollectionEvent> ADD_ITEM{"addItem"};
    static constexpr EventName<CollectionEvent> REMOVE_ITEM{"removeItem"};
    static constexpr EventName<CollectionEvent> REPLACE_ITEM{"replaceItem"};
    static constexpr EventName<CollectionEvent> UPDATE_ITEM{
        "updateItem"}; // the same item, with other contents
    static constexpr EventName<CollectionEvent> UPDATE_ALL{"updateAll"};
    static constexpr EventName<CollectionEvent> REMOVE_ALL{"removeAll"};
    static constexpr EventName<CollectionEvent> FILTER_CHANGE{"filterChange"};
    static constexpr EventName<CollectionEvent> SORT_CHANGE{"sortChange"};
    static constexpr EventName<CollectionEvent> RESET{"reset"};
};

// The items of a list, as filter and order let them show.
class ListCollection : public EventDispatcher {
public:
    ListCollection() = default;
    explicit ListCollection(std::vector<Any> items) : source_(std::move(items)) { refresh(); }

    std::size_t length() const { return shown_.size(); }
    const Any& at(std::size_t index) const { return source_[shown_.at(index)]; }
    // The first item that the test accepts; -1 when there is none.
    int indexOf(const std::function<bool(const Any&)>& matches) const;

    void add(Any item) { addAt(std::move(item), length()); }
    void addAt(Any item, std::size_t index);
    void removeAt(std::size_t index);
    void removeAll();
    void replace(std::size_t index, Any item);
    // Redraws one row whose item has changed inside.
    void updateAt(std::size_t index);
    // Redraws them all, where something outside the items has changed.
    void updateAll() { raise(CollectionEvent::UPDATE_ALL); }
    // Sets a field of the first item of that name, and redraws its row if that changes anything. Throws an
    // Error when there is no such item.
    //     actions->changeField("bet_raise_button_type", &ButtonItem::isEnabled, false);
    template <class Item, class Value>
    void changeField(const std::string& name, Value Item::*field, const std::type_identity_t<Value>& value) {
        const auto named = std::find_if(source_.begin(), source_.end(), [&](const Any& any) {
            const Item* item = any.find<Item>();
            return item && item->name == name;
        });
        if (named == source_.end()) throw Error("Button '" + name + "' not found");
        Item item = named->template get<Item>();
        if (item.*field == value) return;
        item.*field = value;
        *named = std::move(item);
        const auto place = static_cast<std::size_t>(named - source_.begin());
        const auto shown = std::find(shown_.begin(), shown_.end(), place);
        if (shown != shown_.end()) updateAt(static_cast<std::size_t>(shown - shown_.begin()));
    }
    void reset(std::vector<Any> items);

    void setFilter(std::function<bool(const Any&)> filter);
    void setSort(std::function<bool(const Any&, const Any&)> isBefore);

private:
    void refresh();
    void tell(const EventName<CollectionEvent>& name, int index = -1);

    std::vector<Any> source_;
    std::vector<std::size_t> shown_; // places in the source
    std::function<bool(const Any&)> filter_;
    std::function<bool(const Any&, const Any&)> isBefore_;
};

} // namespace poker
