#include "kit/ListControl.h"

namespace poker {

void ListItemRenderer::draw() {
    if (isInvalid(DATA) && !data_.isNone()) commitData();
    LayoutGroup::draw();
}

void ListItemRenderer::setSelected(bool isSelected) {
    if (isSelected_ == isSelected) return;
    isSelected_ = isSelected;
    invalidate(SELECTED | STATE);
    raise(ControlEvent::CHANGE);
}

void ListControl::setDataProvider(Ref<ListCollection> data) {
    if (data_ == data) return;
    for (const Ref<Registration>& listener : std::exchange(listeners_, {}))
        listener->remove();
    data_ = std::move(data);
    setSelectedIndex(-1);
    lengths_.clear();
    if (data_) {
        for (const auto& name :
             {CollectionEvent::ADD_ITEM, CollectionEvent::REMOVE_ITEM, CollectionEvent::REPLACE_ITEM,
              CollectionEvent::REMOVE_ALL, CollectionEvent::FILTER_CHANGE, CollectionEvent::SORT_CHANGE,
              CollectionEvent::RESET, CollectionEvent::UPDATE_ITEM, CollectionEvent::UPDATE_ALL})
            listeners_.push_back(data_->listen(name, this, &ListControl::onCollectionChange));
    }
    invalidate(DATA);
}

void ListControl::setRowFactory(RowFactory factory) {
    setRowKinds(nullptr, {{"", std::move(factory)}});
}

void ListControl::setRowKinds(std::function<std::string(const Any&)> kindOf,
                              std::map<std::string, RowFactory> factories) {
    kindOf_ = std::move(kindOf);
    factories_ = std::move(factories);
    for (const auto& [index, row] : std::exchange(rows_, {}))
        row.second->dispose();
    for (const auto& [kind, row] : std::exchange(spare_, {}))
        row->dispose();
    lengths_.clear();
    typicalLength_ = NAN;
    invalidate(DATA);
}

void ListControl::onCollectionChange(CollectionEvent& event) {
    const auto is = [&](const EventName<CollectionEvent>& name) { return event.type() == name.name; };
    if (is(CollectionEvent::UPDATE_ITEM)) {
        if (ListItemRenderer* row = rowAt(event.index)) {
            row->data_ = data_->at(static_cast<std::size_t>(event.index));
            row->invalidate(DATA);
        }
        forgetLength(event.index);
        return invalidate(SIZE); // the other rows stay as they are
    }
    if (is(CollectionEvent::ADD_ITEM)) {
        shiftSelection(event.index, 1);
        shiftLengths(event.index, 1);
    } else if (is(CollectionEvent::REMOVE_ITEM)) {
        if (event.index == selected_ && !*isMultiple_) setSelectedIndex(-1);
        const bool wasMarked = marked_.erase(event.index) > 0;
        shiftSelection(event.index, -1);
        shiftLengths(event.index, -1);
        if (wasMarked) raise(ControlEvent::CHANGE);
    } else if (is(CollectionEvent::REPLACE_ITEM)) {
        forgetLength(event.index);
    } else {
        lengths_.clear();
        if (*isMultiple_) {
            std::vector<int> left = selectedIndices();
            std::erase_if(left, [this](int index) { return index >= static_cast<int>(data_->length()); });
            setSelectedIndices(left);
        }
        if (selected_ >= static_cast<int>(data_->length())) setSelectedIndex(-1);
    }
    invalidate(DATA);
}

void ListControl::forgetLength(int index) {
    const auto line = static_cast<std::size_t>(index / std::max(1, arrangement_->columns));
    if (line < lengths_.size()) lengths_[line] = NAN;
}

// What has been measured stays so: rows in sight don't jump when others come or go before them.
void ListControl::shiftLengths(int index, int by) {
    const auto line = static_cast<std::size_t>(index);
    if (arrangement_->columns > 1) {
        lengths_.clear();
    } else if (by > 0 && line <= lengths_.size()) {
        lengths_.insert(lengths_.begin() + index, NAN);
    } else if (by < 0 && line < lengths_.size()) {
        lengths_.erase(lengths_.begin() + index);
    }
}

// The same items stay selected, whatever comes or goes before them.
void ListControl::shiftSelection(int first, int by) {
    if (selected_ >= first) selected_ += by;
    std::set<int> moved;
    for (const int index : marked_)
        moved.insert(index >= first ? index + by : index);
    marked_ = std::move(moved);
    if (*isMultiple_) selected_ = marked_.empty() ? -1 : *marked_.begin();
}

void ListControl::setSelectedIndex(int index) {
    if (*isMultiple_) {
        setSelectedIndices(index < 0 ? std::vector<int>() : std::vector{index});
        return;
    }
    if (selected_ == index) return;
    for (const int changed : {std::exchange(selected_, index), index}) {
        if (ListItemRenderer* row = rowAt(changed)) row->setSelected(changed == index);
    }
    raise(ControlEvent::CHANGE);
}

void ListControl::setSelectedIndices(const std::vector<int>& indices) {
    const std::set<int> wanted(indices.begin(), indices.end());
    if (marked_ == wanted) return;
    marked_ = wanted;
    selected_ = wanted.empty() ? -1 : *wanted.begin();
    const Ref<ListControl> self(this);
    for (const auto& [index, row] : std::map(rows_))
        row.second->setSelected(wanted.contains(index));
    raise(ControlEvent::CHANGE);
}

ListItemRenderer* ListControl::rowAt(int index) const {
    const auto row = rows_.find(index);
    return row == rows_.end() ? nullptr : row->second.second.get();
}

double ListControl::lengthOf(std::size_t line) const {
    return line < lengths_.size() && !std::isnan(lengths_[line]) ? lengths_[line]
           : std::isnan(typicalLength_)                          ? 20
                                                                 : typicalLength_;
}

Ref<ListItemRenderer> ListControl::takeRow(int index) {
    const Any& item = data_->at(static_cast<std::size_t>(index));
    const std::string kind = kindOf_ ? kindOf_(item) : "";
    auto& [shownKind, row] = rows_[index];
    if (row && shownKind != kind) {
        spare_.emplace(shownKind, std::exchange(row, nullptr));
    }
    if (!row) {
        if (const auto spare = spare_.find(kind); spare != spare_.end()) {
            row = spare->second;
            spare_.erase(spare);
        } else {
            const auto factory = factories_.find(kind);
            if (factory == factories_.end()) throw Error("The list has no rows of the kind \"" + kind + "\"");
            row = factory->second();
            row->owner_ = this;
            row->listen(TouchEvent::TOUCH, this, &ListControl::onRowTouch);
            // The list speaks of its items, not of the buttons in their rows.
            for (const auto& name : {ControlEvent::TRIGGERED, ControlEvent::CHANGE})
                row->listen(name, this, [](ControlEvent& event) { event.stopPropagation(); });
        }
        shownKind = kind;
        row->index_ = -1;
    }
    if (row->index_ != index || isInvalid(DATA)) {
        row->index_ = index;
        row->data_ = item;
        row->invalidate(DATA | STATE | SELECTED);
        row->setSelected(*isMultiple_ ? marked_.contains(index) : index == selected_);
    }
    row->setVisible(true);
    if (row->parent() != &content()) content().addChild(row);
    return row;
}

void ListControl::releaseRow(int index) {
    const auto row = rows_.find(index);
    row->second.second->setVisible(false);
    spare_.emplace(row->second.first, row->second.second);
    rows_.erase(row);
}

Point ListControl::layOutContent(double width, double height, Point position) {
    const ListArrangement& a = *arrangement_;
    const bool isAcross = a.isHorizontal;
    const std::size_t count = data_ ? data_->length() : 0;
    const auto columns = static_cast<std::size_t>(std::max(1, a.columns));
    const std::size_t lines = (count + columns - 1) / columns;
    lengths_.resize(lines, NAN);

    const double before = isAcross ? a.paddingLeft : a.paddingTop;
    const double after = isAcross ? a.paddingRight : a.paddingBottom;
    const double sideBefore = isAcross ? a.paddingTop : a.paddingLeft;
    const double sideAfter = isAcross ? a.paddingBottom : a.paddingRight;
    const double visible = isAcross ? width : height;
    const double wanted = isAcross ? height : width; // across the list
    const double from = isAcross ? position.x : position.y;
    const double until = std::isnan(visible) ? INFINITY : from + visible;
    const double inner = wanted - sideBefore - sideAfter;
    const double columnGap = a.columnGap.value_or(a.gap);
    const double cell = (inner - columnGap * static_cast<double>(columns - 1)) / static_cast<double>(columns);

    std::map<int, bool> needed;
    double at = before;
    double thickest = 0;
    for (std::size_t line = 0; line < lines; ++line) {
        double length = lengthOf(line);
        if (at + length >= from && at <= until) {
            length = 0;
            for (std::size_t column = 0; column < columns && line * columns + column < count; ++column) {
                const int index = static_cast<int>(line * columns + column);
                needed[index] = true;
                const Ref<ListItemRenderer> row = takeRow(index);
                if (!std::isnan(cell)) isAcross ? row->setHeight(cell) : row->setWidth(cell);
                row->validate();
                length = std::max(length, isAcross ? row->width() : row->height());
                thickest = std::max(thickest, isAcross ? row->height() : row->width());
                const double side = sideBefore + static_cast<double>(column) *
                                                     ((std::isnan(cell) ? thickest : cell) + columnGap);
                row->moveTo(isAcross ? at : side, isAcross ? side : at);
            }
            lengths_[line] = length;
            if (std::isnan(typicalLength_)) typicalLength_ = length;
        }
        at += length + a.gap;
    }
    std::vector<int> gone;
    for (const auto& [index, row] : rows_) {
        if (!needed.contains(index)) gone.push_back(index);
    }
    for (const int index : gone)
        releaseRow(index);

    thickness_ = std::max(thickness_, thickest);
    const double whole = (lines > 0 ? at - a.gap : at) + after;
    const double across = std::isnan(wanted) ? thickness_ * static_cast<double>(columns) + sideBefore +
                                                   sideAfter + columnGap * static_cast<double>(columns - 1)
                                             : wanted;
    return isAcross ? Point{whole, across} : Point{across, whole};
}

void ListControl::scrollToIndex(int index, double seconds) {
    validate();
    const ListArrangement& a = *arrangement_;
    const std::size_t line =
        static_cast<std::size_t>(index) / static_cast<std::size_t>(std::max(1, a.columns));
    double start = a.isHorizontal ? a.paddingLeft : a.paddingTop;
    for (std::size_t i = 0; i < line; ++i)
        start += lengthOf(i) + a.gap;
    const double end = start + lengthOf(line);
    const double visible = a.isHorizontal ? width() : height();
    double position = a.isHorizontal ? horizontalScrollPosition() : verticalScrollPosition();
    if (end > position + visible) position = end - visible;
    if (start < position) position = start;
    scrollTo(a.isHorizontal ? position : 0, a.isHorizontal ? 0 : position, seconds);
}

void ListControl::onRowTouch(TouchEvent& event) {
    if (event.phase != TouchPhase::ENDED || event.isDrag || !*isSelectable_ || !isEnabled()) return;
    for (const auto& [index, row] : rows_) {
        if (row.second->contains(*event.target()) && row.second->hitTest(event.in(*row.second))) {
            const int tapped = index;
            raise(ControlEvent::TRIGGERED, row.second->data());
            if (*isMultiple_) {
                std::set<int> marked = marked_;
                if (marked.erase(tapped) == 0) marked.insert(tapped);
                setSelectedIndices({marked.begin(), marked.end()});
            } else {
                setSelectedIndex(tapped);
            }
            return;
        }
    }
}

} // namespace poker
