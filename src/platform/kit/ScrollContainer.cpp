#include "kit/ScrollContainer.h"

namespace poker {

void ScrollContainer::initialize() {
    Scroller::initialize();
    content().addChild(group_);
    group_->listen(ControlEvent::RESIZE, bind(this, [this] { invalidate(SIZE); }));
}

Point ScrollContainer::layOutContent(double width, double height, Point) {
    // Columns fill the width and rows the height; in the other direction the content decides.
    if (!std::isnan(width)) group_->setMinWidth(width);
    if (!std::isnan(height)) group_->setMinHeight(height);
    if (!std::isnan(width) && dynamic_cast<HorizontalLayout*>(group_->layout().get()) == nullptr)
        group_->setWidth(width);
    group_->validate();
    return {group_->width(), group_->height()};
}

} // namespace poker
