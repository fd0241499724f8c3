#pragma once

#include "kit/ListControl.h"

namespace poker {

// The items of a list that are all of one type.
template <class T>
class Items final : public ListCollection {
public:
    using Item = T;

    Items() = default;
    explicit Items(const std::vector<T>& items)
        : ListCollection(std::vector<Any>(items.begin(), items.end())) {}

    const T& at(std::size_t index) const { return ListCollection::at(index).template get<T>(); }
    int indexOf(const std::function<bool(const T&)>& matches) const {
        return ListCollection::indexOf(typed(matches));
    }

    void add(const T& item) { ListCollection::add(item); }
    void addAt(const T& item, std::size_t index) { ListCollection::addAt(item, index); }
    void replace(std::size_t index, const T& item) { ListCollection::replace(index, item); }
    void update(std::size_t index, const T& item) { ListCollection::update(index, item); }
    // The first one that the test accepts. Returns whether there was one.
    bool removeFirst(const std::function<bool(const T&)>& matches) {
        const int index = indexOf(matches);
        if (index >= 0) removeAt(static_cast<std::size_t>(index));
        return index >= 0;
    }
    void reset(const std::vector<T>& items) {
        ListCollection::reset(std::vector<Any>(items.begin(), items.end()));
    }

    void setFilter(const std::function<bool(const T&)>& filter) {
        ListCollection::setFilter(filter ? typed(filter) : nullptr);
    }
    void setSort(std::function<bool(const T&, const T&)> isBefore) {
        if (!isBefore) return ListCollection::setSort(nullptr);
        ListCollection::setSort([isBefore = std::move(isBefore)](const Any& a, const Any& b) {
            return isBefore(a.get<T>(), b.get<T>());
        });
    }

private:
    static std::function<bool(const Any&)> typed(std::function<bool(const T&)> test) {
        return [test = std::move(test)](const Any& item) { return test(item.get<T>()); };
    }
};

// A row for items of one type.
//
//     class GuestRow final : public RowOf<GuestRow, Ref<Guest>> {
//         void commitData() override { name_->setText(item()->name); }
//
//     showRows<GuestRow>(*list, guests);
//     list->listen(GuestRow::TAPPED, this, [](const Ref<Guest>& guest) { … });
template <class Self, class T, class Base = ListItemRenderer>
class RowOf : public Styled<Self, Base> {
public:
    using Item = T;
    // What the list raises.
    static constexpr EventName<ControlEvent, T> TAPPED{ControlEvent::TRIGGERED};

    const T& item() const { return this->data().template get<T>(); }
};

// Shows the items in rows that are made for them. Each new row can be prepared.
template <class Row>
void showRows(ListControl& list, const Ref<Items<typename Row::Item>>& items,
              std::function<void(Row& row)> prepare = {}) {
    list.setRowFactory([prepare = std::move(prepare)] {
        auto row = make<Row>();
        if (prepare) prepare(*row);
        return row;
    });
    list.setDataProvider(items);
}

} // namespace poker
