#include "kit/Drawers.h"

#include "display/GpuStage.h"

namespace poker {

namespace {
constexpr double EDGE = 12; // where a finger takes hold of the closed drawer
}

Drawers::Drawers() {
    listen(TouchEvent::TOUCH, this, &Drawers::onTouch);
}

void Drawers::setContent(Ref<DisplayObject> content) {
    if (content_) content_->removeFromParent();
    content_ = std::move(content);
    if (content_) addChildAt(content_, 0);
    invalidate(SIZE);
}

void Drawers::setRightDrawer(Ref<DisplayObject> drawer) {
    if (drawer_) drawer_->removeFromParent();
    drawer_ = std::move(drawer);
    if (drawer_) addChild(drawer_);
    invalidate(SIZE);
}

double Drawers::drawerWidth() const {
    return drawer_ ? drawer_->width() : 0;
}

void Drawers::slide(double share) {
    share_ = share;
    if (drawer_) {
        drawer_->setX(width() - share * drawerWidth());
        drawer_->setVisible(share > 0);
    }
    if (*overlay_) {
        (*overlay_)->setVisible(share > 0);
        (*overlay_)->setAlpha(share / 2);
    }
}

void Drawers::setRightDrawerOpen(bool isOpen, double seconds) {
    const bool isChanged = isOpen_ != isOpen;
    isOpen_ = isOpen;
    if (motion_) motion_->cancel();
    const double end = isOpen ? 1 : 0;
    if (stage() && seconds > 0 && share_ != end) {
        motion_ =
            Ref<Tween>(&Animator::current().tween(seconds).value(share_, end, bind(this, &Drawers::slide)));
    } else {
        slide(end);
    }
    if (isChanged) raise(isOpen ? ControlEvent::OPEN : ControlEvent::CLOSE);
}

void Drawers::draw() {
    if (isInvalid(SKIN) && *overlay_) addChildAt(*overlay_, content_ ? 1 : 0);
    saveMeasurements(stage() ? stage()->stageWidth() : 0, stage() ? stage()->stageHeight() : 0);
    for (const Ref<DisplayObject>& part : {content_, *overlay_}) {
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

void Drawers::onTouch(TouchEvent& event) {
    if (!drawer_) return;
    const double x = event.in(*this).x;
    if (event.phase == TouchPhase::BEGAN) {
        const bool isOnEdge = hasGesture_ && !isOpen_ && x > width() - EDGE;
        const bool isOnOverlay = isOpen_ && event.target() == overlay_->get();
        if (!isOnEdge && !isOnOverlay) return;
        touch_ = event.id;
        grip_ = x + share_ * drawerWidth();
    } else if (event.id == touch_ && event.phase == TouchPhase::MOVED) {
        slide(std::clamp((grip_ - x) / std::max(1.0, drawerWidth()), 0.0, 1.0));
    } else if (event.id == touch_ &&
               (event.phase == TouchPhase::ENDED || event.phase == TouchPhase::CANCELLED)) {
        touch_ = -1;
        const bool isTap = std::abs(event.onStage.x - event.startOnStage.x) < 3;
        setRightDrawerOpen(isTap ? false : share_ > 0.5);
    }
}

} // namespace poker
