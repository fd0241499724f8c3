#include "kit/Layout.h"

#include <algorithm>

#include "kit/Control.h"

namespace poker {

namespace {

const LayoutData* dataOf(const DisplayObject& item) {
    const auto* control = dynamic_cast<const Control*>(&item);
    return control ? control->layoutData().get() : nullptr;
}

bool isSet(double value) {
    return !std::isnan(value);
}
double orZero(double value) {
    return std::isnan(value) ? 0 : value;
}

double aligned(HorizontalAlign align, double room) {
    return align == HorizontalAlign::CENTER ? room / 2 : align == HorizontalAlign::RIGHT ? room : 0;
}
double aligned(VerticalAlign align, double room) {
    return align == VerticalAlign::MIDDLE ? room / 2 : align == VerticalAlign::BOTTOM ? room : 0;
}

// An item's place is that of its bounds, whatever its pivot.
void moveBoundsTo(DisplayObject& item, double x, double y) {
    item.moveTo(x + item.pivotX() * item.scaleX(), y + item.pivotY() * item.scaleY());
}
double leftOf(const DisplayObject& item) {
    return item.x() - item.pivotX() * item.scaleX();
}
double topOf(const DisplayObject& item) {
    return item.y() - item.pivotY() * item.scaleY();
}

} // namespace

Point AnchorLayout::arrange(const std::vector<DisplayObject*>& items, const Box& box) {
    for (DisplayObject* item : items)
        validateIfControl(*item);

    // The group is as large as its items and their distances ask for.
    Point size{std::max(orZero(box.width), box.minWidth), std::max(orZero(box.height), box.minHeight)};
    for (const DisplayObject* item : items) {
        const auto* data = dynamic_cast<const AnchorLayoutData*>(dataOf(*item));
        const double width = item->width();
        const double height = item->height();
        if (!isSet(box.width) && !(data && isSet(data->percentWidth))) {
            const bool isPlaced =
                data && (isSet(data->left) || isSet(data->right) || isSet(data->horizontalCenter));
            double needed =
                isPlaced ? width + orZero(data->left) + orZero(data->right) : leftOf(*item) + width;
            if (data && data->leftAnchor)
                needed += leftOf(*data->leftAnchor.get()) + data->leftAnchor->width();
            if (data && data->rightAnchor) needed += data->rightAnchor->width();
            size.x = std::max(size.x, needed);
        }
        if (!isSet(box.height) && !(data && isSet(data->percentHeight))) {
            const bool isPlaced =
                data && (isSet(data->top) || isSet(data->bottom) || isSet(data->verticalCenter));
            double needed =
                isPlaced ? height + orZero(data->top) + orZero(data->bottom) : topOf(*item) + height;
            if (data && data->topAnchor) needed += topOf(*data->topAnchor.get()) + data->topAnchor->height();
            if (data && data->bottomAnchor) needed += data->bottomAnchor->height();
            size.y = std::max(size.y, needed);
        }
    }

    // Anchors first: as often as there are siblings that hang on siblings.
    const auto place = [&](DisplayObject& item, const AnchorLayoutData& data) {
        const double leftEdge =
            data.leftAnchor ? leftOf(*data.leftAnchor.get()) + data.leftAnchor->width() : 0;
        const double rightEdge = data.rightAnchor ? leftOf(*data.rightAnchor.get()) : size.x;
        const double topEdge = data.topAnchor ? topOf(*data.topAnchor.get()) + data.topAnchor->height() : 0;
        const double bottomEdge = data.bottomAnchor ? topOf(*data.bottomAnchor.get()) : size.y;
        if (isSet(data.percentWidth)) item.setWidth((rightEdge - leftEdge) * data.percentWidth / 100);
        if (isSet(data.percentHeight)) item.setHeight((bottomEdge - topEdge) * data.percentHeight / 100);
        if (isSet(data.left) && isSet(data.right))
            item.setWidth(rightEdge - leftEdge - data.left - data.right);
        if (isSet(data.top) && isSet(data.bottom))
            item.setHeight(bottomEdge - topEdge - data.top - data.bottom);
        validateIfControl(item);
        double x = leftOf(item);
        double y = topOf(item);
        if (isSet(data.left)) {
            x = leftEdge + data.left;
        } else if (isSet(data.right)) {
            x = rightEdge - data.right - item.width();
        } else if (isSet(data.horizontalCenter)) {
            const DisplayObject* other = data.horizontalCenterAnchor.get();
            const double center = other ? leftOf(*other) + other->width() / 2 : size.x / 2;
            x = center - item.width() / 2 + data.horizontalCenter;
        }
        if (isSet(data.top)) {
            y = topEdge + data.top;
        } else if (isSet(data.bottom)) {
            y = bottomEdge - data.bottom - item.height();
        } else if (isSet(data.verticalCenter)) {
            const DisplayObject* other = data.verticalCenterAnchor.get();
            const double middle = other ? topOf(*other) + other->height() / 2 : size.y / 2;
            y = middle - item.height() / 2 + data.verticalCenter;
        }
        const bool isMoved = x != leftOf(item) || y != topOf(item);
        moveBoundsTo(item, x, y);
        return isMoved;
    };
    bool isMoving = true;
    for (std::size_t round = 0; isMoving && round <= items.size(); ++round) {
        isMoving = false;
        for (DisplayObject* item : items) {
            if (const auto* data = dynamic_cast<const AnchorLayoutData*>(dataOf(*item))) {
                isMoving = place(*item, *data) || isMoving;
            }
        }
    }
    return size;
}

Point LinearLayout::arrange(const std::vector<DisplayObject*>& items, const Box& box) {
    // Written for a row; a column swaps the two directions.
    const bool isRow = isHorizontal_;
    const auto lengthOf = [&](const DisplayObject& item) { return isRow ? item.width() : item.height(); };
    const auto thicknessOf = [&](const DisplayObject& item) { return isRow ? item.height() : item.width(); };
    const auto setLength = [&](DisplayObject& item, double value) {
        isRow ? item.setWidth(value) : item.setHeight(value);
    };
    const auto setThickness = [&](DisplayObject& item, double value) {
        isRow ? item.setHeight(value) : item.setWidth(value);
    };
    const auto share = [&](const DisplayObject& item, bool isAlong) {
        const LayoutData* data = dataOf(item);
        return !data ? NAN : isAlong == isRow ? data->percentWidth : data->percentHeight;
    };
    const double start = isRow ? paddingLeft_ : paddingTop_;
    const double end = isRow ? paddingRight_ : paddingBottom_;
    const double before = isRow ? paddingTop_ : paddingLeft_;
    const double after = isRow ? paddingBottom_ : paddingRight_;
    const double fixedLength = isRow ? box.width : box.height;
    const double fixedThickness = isRow ? box.height : box.width;
    const double gaps = items.empty() ? 0 : gap_ * static_cast<double>(items.size() - 1);
    const bool isJustified =
        isRow ? verticalAlign_ == VerticalAlign::JUSTIFY : horizontalAlign_ == HorizontalAlign::JUSTIFY;

    double used = start + end + gaps;
    double percents = 0;
    for (DisplayObject* item : items) {
        if (isSet(fixedThickness)) {
            const double percent = isJustified ? 100 : share(*item, false);
            if (isSet(percent)) setThickness(*item, (fixedThickness - before - after) * percent / 100);
        }
        validateIfControl(*item);
        const double percent = share(*item, true);
        if (isSet(percent) && isSet(fixedLength)) {
            percents += percent;
        } else {
            used += lengthOf(*item);
        }
    }
    if (isSet(fixedLength)) {
        const double room = std::max(0.0, fixedLength - used);
        const double each =
            (fixedLength - start - end - gaps) / std::max<double>(1, static_cast<double>(items.size()));
        for (DisplayObject* item : items) {
            const double percent = share(*item, true);
            if (isDistributed_) {
                setLength(*item, each);
            } else if (isSet(percent)) {
                setLength(*item, room * percent / std::max(100.0, percents));
            } else {
                continue;
            }
            validateIfControl(*item);
        }
    }

    double length = start + end + gaps;
    double thickness = 0;
    for (const DisplayObject* item : items) {
        length += lengthOf(*item);
        thickness = std::max(thickness, thicknessOf(*item));
    }
    thickness += before + after;
    const double minLength = isRow ? box.minWidth : box.minHeight;
    const double minThickness = isRow ? box.minHeight : box.minWidth;
    const double wholeLength = isSet(fixedLength) ? fixedLength : std::max(length, minLength);
    const double wholeThickness = isSet(fixedThickness) ? fixedThickness : std::max(thickness, minThickness);

    const double room = std::max(0.0, wholeLength - length);
    double at = start + (isRow ? aligned(horizontalAlign_, room) : aligned(verticalAlign_, room));
    for (DisplayObject* item : items) {
        const double free = wholeThickness - before - after - thicknessOf(*item);
        const double across =
            before + (isRow ? aligned(verticalAlign_, free) : aligned(horizontalAlign_, free));
        isRow ? moveBoundsTo(*item, at, across) : moveBoundsTo(*item, across, at);
        at += lengthOf(*item) + gap_;
    }
    const double contentLength = std::max(wholeLength, length);
    return isRow ? Point{contentLength, std::max(wholeThickness, thickness)}
                 : Point{std::max(wholeThickness, thickness), contentLength};
}

Point FlowLayout::arrange(const std::vector<DisplayObject*>& items, const Box& box) {
    const double limit = (isSet(box.width) ? box.width : box.maxWidth) - paddingLeft_ - paddingRight_;
    double y = paddingTop_;
    double widest = 0;
    struct Row {
        std::size_t first;
        std::size_t end;
        double width;
        double height;
    };
    std::vector<Row> rows;
    for (std::size_t i = 0; i < items.size(); ++i) {
        validateIfControl(*items[i]);
        const double width = items[i]->width();
        if (rows.empty() || rows.back().width + gap_ + width > limit) {
            rows.push_back({i, i, -gap_, 0});
        }
        Row& row = rows.back();
        row.end = i + 1;
        row.width += gap_ + width;
        row.height = std::max(row.height, items[i]->height());
        widest = std::max(widest, row.width);
    }
    const double whole =
        isSet(box.width) ? box.width : std::max(widest + paddingLeft_ + paddingRight_, box.minWidth);
    for (const Row& row : rows) {
        double x = paddingLeft_ + aligned(horizontalAlign_, whole - paddingLeft_ - paddingRight_ - row.width);
        for (std::size_t i = row.first; i < row.end; ++i) {
            moveBoundsTo(*items[i], x, y + aligned(verticalAlign_, row.height - items[i]->height()));
            x += items[i]->width() + gap_;
        }
        y += row.height + rowGap();
    }
    const double height = (rows.empty() ? y : y - rowGap()) + paddingBottom_;
    return {whole, std::max(isSet(box.height) ? box.height : box.minHeight, height)};
}

Point TiledRowsLayout::arrange(const std::vector<DisplayObject*>& items, const Box& box) {
    Point tile;
    for (DisplayObject* item : items) {
        validateIfControl(*item);
        tile = {std::max(tile.x, item->width()), std::max(tile.y, item->height())};
    }
    const double inner = isSet(box.width) ? box.width - paddingLeft_ - paddingRight_ : INFINITY;
    auto columns = static_cast<std::size_t>(columnCount_);
    if (columns == 0) {
        columns = std::isinf(inner)
                      ? std::max<std::size_t>(1, items.size())
                      : static_cast<std::size_t>(std::max(1.0, (inner + gap_) / (tile.x + gap_)));
    }
    if (isDistributed_ && !std::isinf(inner)) {
        tile.x = (inner - gap_ * static_cast<double>(columns - 1)) / static_cast<double>(columns);
    }
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (horizontalAlign_ == HorizontalAlign::JUSTIFY) items[i]->setWidth(tile.x);
        if (verticalAlign_ == VerticalAlign::JUSTIFY) items[i]->setHeight(tile.y);
        validateIfControl(*items[i]);
        const double x = paddingLeft_ + static_cast<double>(i % columns) * (tile.x + gap_);
        const double y = paddingTop_ + static_cast<double>(i / columns) * (tile.y + rowGap());
        moveBoundsTo(*items[i], x + aligned(horizontalAlign_, tile.x - items[i]->width()),
                     y + aligned(verticalAlign_, tile.y - items[i]->height()));
    }
    const double rows = std::ceil(static_cast<double>(items.size()) / static_cast<double>(columns));
    const double across = static_cast<double>(std::min(columns, items.size()));
    const double width = paddingLeft_ + paddingRight_ + across * tile.x + std::max(0.0, across - 1) * gap_;
    const double height = paddingTop_ + paddingBottom_ + rows * tile.y + std::max(0.0, rows - 1) * rowGap();
    return {std::max(isSet(box.width) ? box.width : box.minWidth, width),
            std::max(isSet(box.height) ? box.height : box.minHeight, height)};
}

} // namespace poker
