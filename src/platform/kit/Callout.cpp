#include "kit/Callout.h"

#include "kernel/Error.h"
#include "kit/ReplaceChild.h"

namespace poker {

Ref<Callout> Callout::show(Ref<DisplayObject> content, DisplayObject& origin, std::vector<IconPosition> sides,
                           bool isModal, const std::string& styleName) {
    auto callout = make<Callout>();
    if (!styleName.empty()) callout->addStyleName(styleName);
    callout->setSides(std::move(sides));
    callout->setModal(isModal);
    callout->open(std::move(content), origin);
    return callout;
}

void Callout::open(Ref<DisplayObject> content, DisplayObject& origin) {
    GpuStage* stage = origin.stage();
    if (!stage) throw ArgumentError("A callout's origin must be on the stage");
    const Ref<Callout> self(this);
    if (content_ != content) releaseContent();
    opening_.renew();
    content_ = std::move(content);
    origin_ = Weak<DisplayObject>(&origin);
    touch_ = -1;
    opening_.listen(*stage, TouchEvent::TOUCH, &Callout::onStageTouch);
    opening_.listen(*stage, PopUpLayer::COVER, [this] { close(); });
    opening_.listen(origin, DisplayEvent::REMOVED_FROM_STAGE, [this] { close(); });
    opening_.listen(*content_, DisplayEvent::RESIZE, [this] { invalidate(SIZE); });
    if (content_->parent() != this) addChild(content_);
    if (!this->stage()) PopUpLayer::of(*stage).add(self, isModal_, overlay_);
    invalidate(SIZE);
    validate();
}

void Callout::close() {
    if (!isOpen()) return;
    const Ref<Callout> self(this);
    removeFromParent();
    raise(ControlEvent::CLOSE);
}

void Callout::onRemovedFromStage() {
    opening_.renew();
    releaseContent();
}

void Callout::releaseContent() {
    if (const Ref<DisplayObject> content = std::exchange(content_, nullptr);
        content && content->parent() == this)
        content->removeFromParent();
}

void Callout::setArrowSkin(IconPosition side, Ref<DisplayObject> skin, double gap) {
    setStyle(arrows_[static_cast<int>(side)], std::move(skin), SKIN);
    setStyle(gaps_[static_cast<int>(side)], gap);
}

void Callout::onStageTouch(TouchEvent& event) {
    const auto isOutside = [this](const DisplayObject* object) { return !object || !contains(*object); };
    if (event.phase == TouchPhase::BEGAN) {
        if (event.tapCount > 1) { // the first one may have opened it
            touch_ = -1;
            return;
        }
        touch_ = event.id;
        if (closesOnBegin_ && isOutside(event.target())) close();
    } else if (event.phase == TouchPhase::ENDED && event.id == touch_) {
        // The touch that opened the callout ends outside it and doesn't count.
        if (closesOnEnd_ && isOutside(stage()->hitTest(event.onStage))) close();
    }
}

void Callout::draw() {
    if (!content_) return;
    validateIfControl(*content_);
    saveMeasurements(content_->width() + 2 * *padding_, content_->height() + 2 * *padding_);
    replaceChild(*this, shownSkin_, *skin_, 0);
    if (shownSkin_) {
        shownSkin_->setWidth(width());
        shownSkin_->setHeight(height());
    }
    content_->moveTo(*padding_, *padding_);
    if (const DisplayObject* origin = origin_.get(); origin && origin->stage() && parent())
        placeAtOrigin(*origin);
}

void Callout::showArrow(const Ref<DisplayObject>& arrow) {
    if (shownArrow_ == arrow) return;
    if (shownArrow_) shownArrow_->removeFromParent();
    shownArrow_ = arrow;
    if (shownArrow_) addChild(shownArrow_);
}

void Callout::placeAtOrigin(const DisplayObject& origin) {
    const Rectangle target = origin.boundsIn(*parent());
    const double stageWidth = stage()->stageWidth();
    const double stageHeight = stage()->stageHeight();

    IconPosition side = sides_.empty() ? IconPosition::BOTTOM : sides_.front();
    for (const IconPosition wanted : sides_) {
        const bool hasRoom = wanted == IconPosition::BOTTOM  ? target.bottom() + height() <= stageHeight
                             : wanted == IconPosition::TOP   ? target.y - height() >= 0
                             : wanted == IconPosition::RIGHT ? target.right() + width() <= stageWidth
                                                             : target.x - width() >= 0;
        if (!hasRoom) continue;
        side = wanted;
        break;
    }
    // The arrow is on the side of the bubble that faces the origin.
    constexpr IconPosition FACING[] = {IconPosition::BOTTOM, IconPosition::LEFT, IconPosition::TOP,
                                       IconPosition::RIGHT};
    const IconPosition arrowSide = FACING[static_cast<int>(side)];
    DisplayObject* arrow = arrows_[static_cast<int>(arrowSide)]->get();
    const double gap = *gaps_[static_cast<int>(arrowSide)];
    showArrow(*arrows_[static_cast<int>(arrowSide)]);
    const double length =
        arrow
            ? (side == IconPosition::TOP || side == IconPosition::BOTTOM ? arrow->height() : arrow->width()) +
                  gap
            : 0;
    const Point middle{target.x + target.width / 2, target.y + target.height / 2};
    Point place{std::clamp(middle.x - width() / 2, 0.0, std::max(0.0, stageWidth - width())),
                std::clamp(middle.y - height() / 2, 0.0, std::max(0.0, stageHeight - height()))};
    if (side == IconPosition::BOTTOM) place.y = target.bottom() + length;
    if (side == IconPosition::TOP) place.y = target.y - height() - length;
    if (side == IconPosition::RIGHT) place.x = target.right() + length;
    if (side == IconPosition::LEFT) place.x = target.x - width() - length;
    moveTo(place.x, place.y);
    if (!arrow) return;
    const double along =
        std::clamp(middle.x - place.x - arrow->width() / 2, 0.0, std::max(0.0, width() - arrow->width()));
    const double down =
        std::clamp(middle.y - place.y - arrow->height() / 2, 0.0, std::max(0.0, height() - arrow->height()));
    switch (arrowSide) {
        case IconPosition::TOP: arrow->moveTo(along, -arrow->height() - gap); break;
        case IconPosition::BOTTOM: arrow->moveTo(along, height() + gap); break;
        case IconPosition::LEFT: arrow->moveTo(-arrow->width() - gap, down); break;
        case IconPosition::RIGHT: arrow->moveTo(width() + gap, down); break;
    }
}

} // namespace poker
