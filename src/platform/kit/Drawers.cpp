#include "kit/Drawers.h"

#include "display/GpuStage.h"
#include "kit/ReplaceChild.h"

namespace poker {

namespace {
constexpr double EDGE = 12; // where a finger takes hold of the closed drawer
constexpr double DRAG_DISTANCE = 4;
constexpr double SECONDS = 0.25;
} // namespace

Drawers::Drawers() {
    listen(TouchEvent::TOUCH, this, &Drawers::onTouch);
}

void Drawers::setContent(Ref<DisplayObject> content) {
    if (content_) content_->removeFromParent();
    content_ = std::move(content);
    if (content_) addChildAt(content_, 0);
    invalidate(SIZE);
}

void Drawers::setLeftDrawer(Ref<DisplayObject> drawer) {
    if (drawer_) drawer_->removeFromParent();
    drawer_ = std::move(drawer);
    if (drawer_) addChild(drawer_);
    invalidate(SIZE);
}

void Drawers::slide(double share) {
    share_ = share;
    if (drawer_) {
        drawer_->setX((share - 1) * drawer_->width());
        drawer_->setVisible(share > 0);
    }
    if (shownOverlay_) {
        shownOverlay_->setVisible(share > 0);
        shownOverlay_->setAlpha(share / 2);
    }
}

void Drawers::setLeftDrawerOpen(bool isOpen, double seconds) {
    const Ref<Drawers> self(this);
    touch_ = -1; // a finger that pulls the drawer loses it; or it has only pressed a button at the edge
    const bool isPulled = std::exchange(isDragging_, false);
    if (isPulled) raise(ControlEvent::END_INTERACTION);
    if (isOpen_ == isOpen && !isPulled) return;
    isOpen_ = isOpen;
    settle(seconds);
}

void Drawers::settle(double seconds) {
    if (motion_) motion_->cancel();
    const double end = isOpen_ ? 1 : 0;
    if (stage() && seconds > 0 && share_ != end) {
        motion_ = Ref<Tween>(&Animator::current()
                                  .tween(seconds)
                                  .value(share_, end, bind(this, &Drawers::slide))
                                  .onComplete(bind(this, &Drawers::tellState)));
    } else {
        slide(end);
        tellState();
    }
}

void Drawers::tellState() {
    raise(isOpen_ ? ControlEvent::OPEN : ControlEvent::CLOSE);
}

void Drawers::draw() {
    replaceChild(*this, shownOverlay_, *overlay_, content_ ? 1 : 0);
    saveMeasurements(stage() ? stage()->stageWidth() : 0, stage() ? stage()->stageHeight() : 0);
    for (const Ref<DisplayObject>& part : {content_, shownOverlay_}) {
        if (!part) continue;
        part->setWidth(width());
        part->setHeight(height());
        validateIfControl(*part);
    }
    if (drawer_) {
        drawer_->setHeight(height());
        validateIfControl(*drawer_);
    }
    slide(share_);
}

void Drawers::onRemovedFromStage() {
    touch_ = -1;
    if (std::exchange(isDragging_, false)) slide(0);
}

void Drawers::onTouch(TouchEvent& event) {
    if (!drawer_) return;
    const Point way{event.onStage.x - event.startOnStage.x, event.onStage.y - event.startOnStage.y};
    switch (event.phase) {
        case TouchPhase::BEGAN: {
            const bool isOnEdge = !isOpen_ && share_ == 0 && event.in(*this).x < EDGE;
            const bool isOnOverlay = isOpen_ && event.target() == shownOverlay_.get();
            if (touch_ < 0 && (isOnEdge || isOnOverlay)) touch_ = event.id;
            return;
        }
        case TouchPhase::MOVED:
            if (event.id != touch_ || isOpen_) return;
            if (!isDragging_) {
                if (way.x < DRAG_DISTANCE || way.x < std::abs(way.y)) return;
                isDragging_ = true;
                const Ref<Drawers> self(this);
                if (stage()->touches) stage()->touches->capture(event.id, *this);
                raise(ControlEvent::BEGIN_INTERACTION);
                if (!isDragging_) return; // a listener took the drawers off
            }
            slide(std::clamp(way.x / std::max(1.0, drawer_->width()), 0.0, 1.0));
            return;
        case TouchPhase::ENDED:
        case TouchPhase::CANCELLED: {
            // The child that was touched first hears of the drag, and tells its parents.
            const bool isChildsEnd = event.phase == TouchPhase::CANCELLED && event.target() != this;
            if (event.id != touch_ || (isDragging_ && isChildsEnd)) return;
            touch_ = -1;
            if (std::exchange(isDragging_, false)) {
                const Ref<Drawers> self(this);
                isOpen_ = event.phase == TouchPhase::ENDED && share_ > 0.5;
                raise(ControlEvent::END_INTERACTION);
                settle(SECONDS);
            } else if (isOpen_ && event.phase == TouchPhase::ENDED &&
                       std::hypot(way.x, way.y) < DRAG_DISTANCE) {
                setLeftDrawerOpen(false);
            }
            return;
        }
        default: return;
    }
}

} // namespace poker
