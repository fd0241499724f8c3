#include "controls/Buttons.h"

#include <numbers>

#include "assets/AssetUtil.h"
#include "display/Mask.h"
#include "foundation/view/ViewUtil.h"

namespace poker::controls {

using foundation::ScaleMode;
using foundation::ViewUtil;

PickerListButton::PickerListButton() {
    const auto& pictures = assets::AssetUtil::getInstance();
    separator_ = make<Image>(pictures->getTexture("top_line"));
    arrow_ = make<Image>(pictures->getTexture("arrow_color"));
    arrow_->setRotation(-std::numbers::pi / 2);
    separator_->setTouchable(false);
    arrow_->setTouchable(false);
}

void PickerListButton::draw() {
    ToggleButton::draw();
    addChild(separator_);
    addChild(arrow_);
    // Both stand in, or beside, the square at the right end.
    const double square = width() - height();
    separator_->setHeight(height());
    separator_->moveTo(square, 0);
    arrow_->setScale(1);
    arrow_->setScale(height() / 2 / arrow_->height());
    const Rectangle bounds = arrow_->bounds();
    arrow_->moveTo(arrow_->x() - bounds.x + square + (height() - bounds.width) / 2,
                   arrow_->y() - bounds.y + (height() - bounds.height) / 2);
}

void NotificationButton::setIconShow(bool isShown) {
    setProperty(isBadgeShown_, isShown, STYLES);
}

void NotificationButton::draw() {
    Button::draw();
    if (!*badge_) return;
    if (!isBadgeShown_) return (*badge_)->removeFromParent();
    addChild(*badge_);
    validateIfControl(**badge_);
    (*badge_)->moveTo(width() - (*badge_)->width(), (*badge_)->height() / 2 - paddingTop());
}

void ToggleButtonWithShadowSkin::draw() {
    ToggleButton::draw();
    if (!*selectedSkin_) return;
    if (!isSelected()) return (*selectedSkin_)->removeFromParent();
    (*selectedSkin_)->removeFromParent();
    (*selectedSkin_)->setWidth(width());
    (*selectedSkin_)->setHeight(height());
    const int label = labelRenderer() ? childIndex(*labelRenderer()) : -1;
    addChildAt(*selectedSkin_, label < 0 ? numChildren() : static_cast<std::size_t>(std::max(0, label - 1)));
}

void TabBarToggleButton::setTabIcon(Ref<DisplayObject> icon) {
    if (tabIcon_) tabIcon_->removeFromParent();
    tabIcon_ = std::move(icon);
    invalidate(STYLES);
}

void TabBarToggleButton::fitIcon(DisplayObject& icon) {
    const double square = (needsWidth() ? minWidth() : explicitWidth()) / 2;
    if (!(square > 0)) return; // the icon decides the width then
    ViewUtil::scale(icon, square, square, ScaleMode::PROPORTIONAL_INSIDE);
}

void TabBarToggleButton::dispose() {
    setTabIcon(nullptr);
    ToggleButton::dispose();
}

void TabBarToggleButton::draw() {
    ToggleButton::draw();
    setAlpha(isSelected() ? 1 : 0.5);
    if (*left_ && *leftSelected_ && *bottom_) drawStripes();
    if (!tabIcon_) return;
    addChild(tabIcon_);
    validateIfControl(*tabIcon_);
    if (const DisplayObject* icon = shownIcon()) { // at its corner, however high the tab
        tabIcon_->moveTo(icon->x() + icon->width() - 0.75 * tabIcon_->width(),
                         icon->y() - 0.25 * tabIcon_->height());
    }
}

void TabBarToggleButton::drawStripes() {
    if (!leftStripe_) {
        leftStripe_ = make<Image>(*left_);
        bottomStripe_ = make<Image>(*bottom_);
        const std::size_t index = shownSkin() ? 1 : 0;
        addChildAt(bottomStripe_, index);
        addChildAt(leftStripe_, index + 1);
    }
    leftStripe_->setTexture(isSelected() ? *leftSelected_ : *left_);
    leftStripe_->readjustSize();
    leftStripe_->setHeight(height());
    bottomStripe_->setWidth(width());
    bottomStripe_->setY(height() - bottomStripe_->height());
}

void SelectToggleGroup::checkSelection() const {
    if (isMultiSelect_) throw Error("Method not working with multiple selection.");
}
ToggleButton* SelectToggleGroup::selectedItem() const {
    checkSelection();
    return ToggleGroup::selectedItem();
}
int SelectToggleGroup::selectedIndex() const {
    checkSelection();
    return ToggleGroup::selectedIndex();
}

void SelectToggleGroup::onItemChange(ToggleButton& item) {
    if (numItems() != 2) return ToggleGroup::onItemChange(item);
    const int index = indexOf(item);
    if (!isMultiSelect_) {
        select(item.isSelected() ? index : 1 - index);
    } else if (item.isSelected()) {
        return;
    } else {
        itemAt(static_cast<std::size_t>(1 - index))->setSelected(true);
    }
    raise(ControlEvent::CHANGE);
}

void ExtendedProgressBar::layOutFill(DisplayObject& fill) {
    const double thickness = fill.height();
    const double limit = width() - padding() - thickness;
    bool isCut = false;
    if (fill.width() < thickness) {
        fill.setX(fill.x() - (thickness - fill.width()));
        fill.setWidth(thickness);
        isCut = true;
    }
    if (const double excess = fill.x() + fill.width() - limit; excess > 0) {
        fill.setWidth(fill.width() + excess);
        isCut = true;
    }
    if (!isCut || !*maskTexture_) return fill.setMask(nullptr);
    // In the fill's own units.
    const Matrix toFill = fill.transform().inverse();
    fill.setMask(
        make<Mask>(toFill.boundsOf({padding(), padding(), width() - 2 * padding(), height() - 2 * padding()}),
                   *maskTexture_));
}

} // namespace poker::controls
