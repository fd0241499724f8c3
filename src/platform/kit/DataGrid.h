#pragma once

#include "kit/ListControl.h"

namespace poker {

// Shows one field of the grid's items.
class DataGridCell : public Styled<DataGridCell, LayoutGroup> {
public:
    const Any& data() const noexcept { return data_; }
    int column() const noexcept { return column_; }
    bool isSelected() const noexcept { return isSelected_; }

protected:
    // Shows its field of the item.
    virtual void commitData() {}
    void draw() override;

private:
    friend class DataGridRow;
    Any data_;
    int column_ = -1;
    bool isSelected_ = false;
};

class DataGridHeader;

struct DataGridColumn {
    std::string title;
    std::function<Ref<DataGridCell>()> cellFactory;
    double width = NAN; // NaN: shares what is left
    double weight = 1;  // of the share
    // Sortable when given; the header's taps reverse the order.
    std::function<bool(const Any&, const Any&)> isBefore;
    bool isDescendingFirst = false;
    std::string toolTip;                                // of the title
    std::function<Ref<DataGridHeader>()> headerFactory; // for titles of another class
};

// A column's title; a tap sorts by it.
class DataGridHeader : public Styled<DataGridHeader, Button> {
public:
    enum class Order : std::uint8_t { NONE, ASCENDING, DESCENDING };
    Order order() const noexcept { return order_; }
    void setOrder(Order order);
    void setSortIcons(Ref<DisplayObject> ascending, Ref<DisplayObject> descending);

protected:
    void draw() override;

private:
    Order order_ = Order::NONE;
    Style<Ref<DisplayObject>> ascending_;
    Style<Ref<DisplayObject>> descending_;
};

// A list with columns under sortable titles. Raises "change" as its list does.
class DataGrid : public Styled<DataGrid, Control> {
public:
    DataGrid();
    void setColumns(std::vector<DataGridColumn> columns);
    const std::vector<DataGridColumn>& columns() const noexcept { return columns_; }
    void setDataProvider(Ref<ListCollection> data);
    void setHeaderHeight(double height) { setStyle(headerHeight_, height, SIZE); }
    void setColumnGap(double gap) { setStyle(columnGap_, gap, SIZE); }
    void setRowGap(double gap) { setStyle(rowGap_, gap, SIZE); }
    void sortBy(int column, bool isDescending);
    ListControl& list() { return *list_; }

    // Where each column stands, and how wide it is.
    std::vector<Rectangle> columnPlaces() const;

protected:
    void draw() override;

private:
    std::vector<DataGridColumn> columns_;
    Style<double> headerHeight_{NAN};
    Style<double> columnGap_{0};
    Style<double> rowGap_{0};
    Ref<ListControl> list_ = make<ListControl>();
    std::vector<Ref<DataGridHeader>> headers_;
    int sorted_ = -1;
    bool isDescending_ = false;
};

} // namespace poker
