#include "kit/DataGrid.h"

namespace poker {

void DataGridCell::draw() {
    if (isInvalid(DATA) && !data_.isNone()) commitData();
    if (auto* skin = dynamic_cast<IStateObserver*>(backgroundSkin().get()))
        skin->onState(isSelected_ ? ButtonState::UP_SELECTED : ButtonState::UP);
    LayoutGroup::draw();
}

// One item, cell by cell.
class DataGridRow final : public ListItemRenderer {
public:
    explicit DataGridRow(DataGrid& grid) : grid_(&grid) {}

protected:
    void draw() override {
        const std::vector<Rectangle> places = grid_->columnPlaces();
        while (cells_.size() < places.size()) {
            cells_.push_back(grid_->columns()[cells_.size()].cellFactory());
            addChild(cells_.back());
        }
        double tallest = 0;
        for (std::size_t i = 0; i < cells_.size(); ++i) {
            DataGridCell& cell = *cells_[i];
            if (isInvalid(DATA)) {
                cell.data_ = data();
                cell.column_ = static_cast<int>(i);
                cell.invalidate(DATA);
            }
            if (std::exchange(cell.isSelected_, isSelected()) != isSelected()) cell.invalidate(SELECTED);
            cell.setWidth(places[i].width);
            cell.validate();
            cell.moveTo(places[i].x, 0);
            tallest = std::max(tallest, cell.height());
        }
        saveMeasurements(grid_->width(), tallest);
    }

    void letGo() override {
        ListItemRenderer::letGo();
        for (const Ref<DataGridCell>& cell : cells_)
            cell->data_ = {};
    }

private:
    DataGrid* grid_;
    std::vector<Ref<DataGridCell>> cells_;
};

void DataGridHeader::setOrder(Order order) {
    setProperty(order_, order, SKIN);
}

void DataGridHeader::setSortIcons(Ref<DisplayObject> ascending, Ref<DisplayObject> descending) {
    setStyle(ascending_, std::move(ascending), SKIN);
    setStyle(descending_, std::move(descending), SKIN);
}

void DataGridHeader::draw() {
    setIconPosition(IconPosition::RIGHT);
    setIcon(order_ == Order::ASCENDING    ? *ascending_
            : order_ == Order::DESCENDING ? *descending_
                                          : Ref<DisplayObject>());
    Button::draw();
}

DataGrid::DataGrid() {
    addChild(list_);
    list_->setRowFactory([this] { return make<DataGridRow>(*this); });
    list_->listen(ControlEvent::CHANGE, this, [this] { raise(ControlEvent::CHANGE); });
}

void DataGrid::setColumns(std::vector<DataGridColumn> columns) {
    columns_ = std::move(columns);
    for (const Ref<DataGridHeader>& header : std::exchange(headers_, {}))
        header->dispose();
    for (std::size_t i = 0; i < columns_.size(); ++i) {
        const Ref<DataGridHeader> header =
            columns_[i].headerFactory ? columns_[i].headerFactory() : make<DataGridHeader>();
        header->setLabel(columns_[i].title);
        header->setToolTip(columns_[i].toolTip);
        header->listen(ControlEvent::TRIGGERED, this, [this, i](ControlEvent& event) {
            event.stopPropagation();
            const int column = static_cast<int>(i);
            if (columns_[i].isBefore)
                sortBy(column, sorted_ == column ? !isDescending_ : columns_[i].isDescendingFirst);
        });
        headers_.push_back(header);
        addChild(header);
    }
    list_->setRowFactory([this] { return make<DataGridRow>(*this); });
    invalidate(SIZE);
}

void DataGrid::setDataProvider(Ref<ListCollection> data) {
    list_->setDataProvider(std::move(data));
    if (sorted_ >= 0) sortBy(sorted_, isDescending_);
}

void DataGrid::sortBy(int column, bool isDescending) {
    sorted_ = column;
    isDescending_ = isDescending;
    for (std::size_t i = 0; i < headers_.size(); ++i) {
        headers_[i]->setOrder(static_cast<int>(i) != column ? DataGridHeader::Order::NONE
                              : isDescending                ? DataGridHeader::Order::DESCENDING
                                                            : DataGridHeader::Order::ASCENDING);
    }
    if (!list_->dataProvider() || column < 0) return;
    const auto isBefore = columns_[static_cast<std::size_t>(column)].isBefore;
    list_->dataProvider()->setSort([isBefore, isDescending](const Any& a, const Any& b) {
        return isDescending ? isBefore(b, a) : isBefore(a, b);
    });
}

std::vector<Rectangle> DataGrid::columnPlaces() const {
    double fixed = *columnGap_ * static_cast<double>(std::max<std::size_t>(1, columns_.size()) - 1);
    double weights = 0;
    for (const DataGridColumn& column : columns_) {
        if (std::isnan(column.width)) {
            weights += column.weight;
        } else {
            fixed += column.width;
        }
    }
    std::vector<Rectangle> places;
    double x = 0;
    for (const DataGridColumn& column : columns_) {
        const double share = weights > 0 ? std::max(0.0, width() - fixed) * column.weight / weights : 0;
        places.push_back({x, 0, std::isnan(column.width) ? share : column.width, 0});
        x += places.back().width + *columnGap_;
    }
    return places;
}

void DataGrid::draw() {
    saveMeasurements(300, 200);
    const std::vector<Rectangle> places = columnPlaces();
    double top = 0;
    for (std::size_t i = 0; i < headers_.size(); ++i) {
        headers_[i]->setSize(places[i].width, *headerHeight_);
        headers_[i]->validate();
        headers_[i]->moveTo(places[i].x, 0);
        top = std::max(top, headers_[i]->height());
    }
    ListArrangement arrangement = list_->arrangement();
    arrangement.gap = *rowGap_;
    list_->setArrangement(arrangement);
    list_->moveTo(0, top);
    list_->setSize(width(), std::max(0.0, height() - top));
    list_->validate();
}

} // namespace poker
