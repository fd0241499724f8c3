#include "controls/Lists.h"

#include "display/Image.h"

namespace poker::controls {

CustomList::CustomList() {
    setScrollBars(ScrollBars::FLOAT);
    setHideScrollBarSeconds(2);
    setScrollsHorizontally(false);
}

void CustomList::scrollToBegin(double seconds) {
    scrollTo(horizontalScrollPosition(), 0, seconds);
    hideScrollBars();
}

void CustomList::layOutScrollBars() {
    ListControl::layOutScrollBars();
    if (DisplayObject* bar = horizontalScrollBar()) {
        const double share = (width() - *scrollPaddingLeft_ - *scrollPaddingRight_) / std::max(1.0, width());
        bar->setWidth(bar->width() * share);
        bar->moveTo(*scrollPaddingLeft_ + bar->x() * share, bar->y() + bar->height() + *scrollGap_);
    }
    if (DisplayObject* bar = verticalScrollBar()) bar->setX(bar->x() + bar->width() + *scrollGap_);
}

void CustomScrollContainer::layOutScrollBars() {
    ScrollContainer::layOutScrollBars();
    if (DisplayObject* bar = verticalScrollBar()) bar->setX(bar->x() + bar->width());
}

void HeaderList::setDataProvider(Ref<ListCollection> data) {
    if (data_ == data) return;
    items_.renew();
    data_ = std::move(data);
    if (data_) items_.listen(*data_, CollectionEvent::CHANGE, [this] { invalidate(DATA); });
    invalidate(DATA);
}
void HeaderList::setCustomItemFactory(Factory factory) {
    factory_ = std::move(factory);
    invalidate(DATA);
}
void HeaderList::setItemInitializer(Initializer initializer) {
    initializer_ = std::move(initializer);
    invalidate(DATA);
}

void HeaderList::makeHeaders() {
    while (numChildren() > 0)
        childAt(0)->dispose();
    for (std::size_t i = 0; data_ && i < data_->length(); ++i) {
        const Any& record = data_->at(i);
        const Ref<DisplayObject> header =
            factory_ ? factory_(record) : Ref<DisplayObject>(make<Label>(record.text()));
        if (initializer_) initializer_(*header, record);
        addChild(header);
    }
}

void HeaderList::draw() {
    if (isInvalid(DATA)) makeHeaders();
    double tallest = 0;
    for (std::size_t i = 0; i < numChildren(); ++i) {
        validateIfControl(*childAt(i));
        tallest = std::max(tallest, childAt(i)->height());
    }
    saveMeasurements(0, tallest);
    constexpr double PLACES[] = {0, 0.5, 0.8};
    for (std::size_t i = 0; i < numChildren(); ++i) {
        childAt(i)->setHeight(height());
        childAt(i)->moveTo(i < std::size(PLACES) ? PLACES[i] * width() : 0, 0);
    }
}

void ExtendedLayoutGroupListItemRenderer::setMaxColumnCount(int count) {
    columns_ = count;
    invalidate(DATA);
}

bool ExtendedLayoutGroupListItemRenderer::isPlaced(const DisplayObject& child) const {
    return &child != shownSkin_.get() && &child != bottomLine_->get() && &child != rightLine_->get() &&
           ListItemRenderer::isPlaced(child);
}

void ExtendedLayoutGroupListItemRenderer::placeLine(const Ref<DisplayObject>& line, const Rectangle& place) {
    if (!line) return;
    addChild(line); // above the content
    line->setWidth(std::max(0.0, place.width));
    line->setHeight(std::max(0.0, place.height));
    line->moveTo(place.x, place.y);
    if (auto* quad = dynamic_cast<Quad*>(line.get())) quad->setColor(*color_);
}

void ExtendedLayoutGroupListItemRenderer::draw() {
    ListItemRenderer::draw();
    const ButtonState state = touch_->state();
    const Ref<DisplayObject> skin = !isEnabled()                  ? Ref<DisplayObject>()
                                    : state == ButtonState::HOVER ? *hoverSkin_
                                    : state == ButtonState::DOWN  ? *downSkin_
                                                                  : Ref<DisplayObject>();
    if (skin != shownSkin_) {
        if (shownSkin_) shownSkin_->removeFromParent();
        shownSkin_ = skin;
        if (skin) addChildAt(skin, 0);
        if (backgroundSkin()) backgroundSkin()->setVisible(!skin);
    }
    if (skin) {
        skin->setWidth(width());
        skin->setHeight(height());
    }
    const double padding = *linePadding_;
    const double thickness = *lineThickness_;
    placeLine(*bottomLine_, {padding, height() - thickness, width() - 2 * padding, thickness});
    if (columns_ > 1 && (index() + 1) % columns_ != 0) {
        placeLine(*rightLine_, {width() - thickness, padding, thickness, height() - 2 * padding});
    } else if (*rightLine_) {
        (*rightLine_)->removeFromParent();
    }
}

} // namespace poker::controls
