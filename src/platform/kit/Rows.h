#pragma once

#include "kernel/Subject.h"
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

// What a row does for its item, besides drawing: it follows it, loads for it, and answers the row's buttons.
//
//     class GuestRowDataProvider final : public BaseItemRendererDataProvider<GuestRow> {
//         void initialize() override {
//             row().listen(ControlEvent::TRIGGERED, this, [this] { item()->greeted.dispatch(); });
//         }
//         bool isShown(const Ref<Guest>& other) const override { return other->name == item()->name; }
//         void show() override { shown_.listen(item()->greeted, [this] { row().setName("bows"); }); }
//         void clear() override { row().setName(""); }
//     };
template <class Row>
class BaseItemRendererDataProvider : public Object, public IItemRendererDataProvider {
public:
    using Item = typename Row::Item;

    void setRenderer(ListItemRenderer& row) final {
        row_ = &dynamic_cast<Row&>(row);
        row_->listen(DisplayEvent::REMOVED_FROM_STAGE, this, [this] { letGo(); });
        initialize();
    }
    void commitData(const Any& data) final {
        if (!item_.isNone() && isShown(data.get<Item>())) return;
        letGo();
        item_ = data;
        show();
    }
    void dispose() final {
        letGo();
        endSubscriptions();
    }

protected:
    Row& row() const { return *row_; }
    // By value: it may go while something is done with it.
    Item item() const { return item_.get<Item>(); }

    // Listens to the row, which hasn't built its children yet.
    virtual void initialize() {}
    // Whether this is the item that shows, so that the row is left alone.
    virtual bool isShown(const Item&) const { return false; }
    virtual void show() = 0;
    // Empties the row as its item goes.
    virtual void clear() {}

    Subject shown_{this}; // the item

private:
    void letGo() {
        if (item_.isNone()) return;
        shown_.renew();
        clear();
        item_ = {};
    }

    Row* row_ = nullptr; // owns this
    Any item_;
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
