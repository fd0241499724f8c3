#include "kit/Callout.h"

#include "kernel/Error.h"
#include "kit/PopUpLayer.h"

namespace poker {

Ref<Callout> Callout::show(Ref<DisplayObject> content, DisplayObject& origin, std::vector<IconPosition> sides,
                           bool isModal, const std::string& styleName) {
    GpuStage* stage = origin.stage();
    if (!stage) throw ArgumentError("A callout's origin must be on the stage");
    auto callout = make<Callout>();
    callout->content_ = std::move(content);
    callout->origin_ = Weak<DisplayObject>(&origin);
    callout->sides_ = std::move(sides);
    if (!styleName.empty()) callout->addStyleName(styleName);
    PopUpLayer::of(*stage).add(callout, isModal);
    stage->listen(TouchEvent::TOUCH, callout.get(), &Callout::onStageTouch);
    callout->validate();
    return callout;
}

void Callout::close() {
    if (!stage()) return;
    const Ref<Callout> self(this);
    removeFromParent();
    raise(ControlEvent::CLOSE);
}

void Callout::setArrowSkin(IconPosition side, Ref<DisplayObject> skin, double gap) {
    setStyle(arrows_[static_cast<int>(side)], std::move(skin), SKIN);
    setStyle(gaps_[static_cast<int>(side)], gap);
}

void Callout::initialize() {
    addChild(content_);
}

void Callout::onStageTouch(TouchEvent& event) {
    if (event.phase == TouchPhase::BEGAN && event.target() && !contains(*event.target())) close();
}

void Callout::draw() {
    validateIfControl(*content_);
    saveMeasurements(content_->width() + 2 * *padding_, content_->height() + 2 * *padding_);
    if (isInvalid(SKIN | STYLES)) {
        removeChildren();
        if (*skin_) addChild(*skin_);
        addChild(content_);
    }
    if (*skin_) {
        (*skin_)->setWidth(width());
        (*skin_)->setHeight(height());
    }
    content_->moveTo(*padding_, *padding_);
    placeAtOrigin();
}

void Callout::placeAtOrigin() {
    const DisplayObject* origin = origin_.get();
    if (!origin || !stage() || !parent()) return;
    const Rectangle target = origin->boundsIn(*parent());
    const double stageWidth = stage()->stageWidth();
    const double stageHeight = stage()->stageHeight();
    const auto arrowOn = [this](IconPosition side) { return arrows_[static_cast<int>(side)]->get(); };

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
    arrowSide_ = FACING[static_cast<int>(side)];
    DisplayObject* arrow = arrowOn(arrowSide_);
    const double gap = *gaps_[static_cast<int>(arrowSide_)];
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
    for (const Style<Ref<DisplayObject>>& other : arrows_) {
        if (*other && *other != arrow) (*other)->removeFromParent();
    }
    addChild(arrows_[static_cast<int>(arrowSide_)].value);
    const double along = std::clamp(middle.x - place.x - arrow->width() / 2, 0.0, width() - arrow->width());
    const double down = std::clamp(middle.y - place.y - arrow->height() / 2, 0.0, height() - arrow->height());
    switch (arrowSide_) {
        case IconPosition::TOP: arrow->moveTo(along, -arrow->height() - gap); break;
        case IconPosition::BOTTOM: arrow->moveTo(along, height() + gap); break;
        case IconPosition::LEFT: arrow->moveTo(-arrow->width() - gap, down); break;
        case IconPosition::RIGHT: arrow->moveTo(width() + gap, down); break;
    }
}

} // namespace poker
