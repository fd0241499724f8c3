#include "kit/LayoutGroup.h"

#include "kit/Label.h"
#include "kit/ReplaceChild.h"

namespace poker {

void LayoutGroup::addPlaced(const Ref<DisplayObject>& child, const Place& place) {
    if (!layout()) setLayout(make<AnchorLayout>());
    if (&place != &NO_PLACE) child->setPlace(place);
    addChild(child);
}

Ref<Label> LayoutGroup::add(Words text, const Place& place) {
    return add(make<Label>(std::move(text)), place);
}

void LayoutGroup::setLayout(Ref<Layout> layout) {
    if (!setStyle(layout_, std::move(layout), LAYOUT)) return;
    if (layoutListener_) layoutListener_->remove();
    layoutListener_ = nullptr;
    if (*layout_) layoutListener_ = (*layout_)->changed.add(bind(this, [this] { invalidate(LAYOUT); }));
}

void LayoutGroup::setBackgroundSkin(Ref<DisplayObject> skin) {
    setStyle(backgroundSkin_, std::move(skin), SKIN | SIZE);
}

bool LayoutGroup::isPlaced(const DisplayObject& child) const {
    const auto* control = dynamic_cast<const Control*>(&child);
    return &child != shownSkin_.get() && (!control || control->isInLayout());
}

void LayoutGroup::draw() {
    if (isInvalid(SKIN | STYLES)) replaceChild(*this, shownSkin_, *backgroundSkin_, 0);
    if (!isInvalid(LAYOUT | SIZE | STYLES | DATA)) return;
    Point size{0, 0};
    if (*layout_) {
        std::vector<DisplayObject*> items;
        for (std::size_t i = 0; i < numChildren(); ++i) {
            if (isPlaced(*childAt(i))) items.push_back(childAt(i));
        }
        size = (*layout_)->arrange(items,
                                   {explicitWidth(), explicitHeight(), minWidth(), minHeight(), maxWidth()});
    } else {
        for (std::size_t i = 0; i < numChildren(); ++i) {
            if (!isPlaced(*childAt(i))) continue;
            validateIfControl(*childAt(i));
            const Rectangle bounds = childAt(i)->bounds();
            size = {std::max(size.x, bounds.right()), std::max(size.y, bounds.bottom())};
        }
    }
    saveMeasurements(size.x, size.y);
    if (shownSkin_) {
        shownSkin_->setWidth(width());
        shownSkin_->setHeight(height());
        validateIfControl(*shownSkin_);
    }
}

} // namespace poker
