#include "kit/Scroller.h"

#include "display/GpuStage.h"
#include "display/Mask.h"
#include "kernel/Loop.h"

namespace poker {

namespace {
constexpr double DRAG_DISTANCE = 6;   // a finger that moves less is tapping
constexpr double ELASTICITY = 0.33;   // how far the content follows beyond its edges
constexpr double THROW_SECONDS = 0.9; // how long a flick runs on
constexpr double SNAP_SECONDS = 0.35;
constexpr double WHEEL_STEP = 36;
constexpr double SLOWEST_THROW = 40;
} // namespace

Scroller::Scroller() {
    listen(TouchEvent::TOUCH, this, &Scroller::onTouch);
    listen(WheelEvent::WHEEL, this, &Scroller::onWheel);
}

void Scroller::initialize() {
    addChild(content_);
}

void Scroller::draw() {
    if (shownSkin_ != *backgroundSkin_) {
        if (shownSkin_) shownSkin_->removeFromParent();
        shownSkin_ = *backgroundSkin_;
        if (shownSkin_) addChildAt(shownSkin_, 0);
    }
    contentSize_ = layOutContent(explicitWidth(), explicitHeight(), position_);
    saveMeasurements(contentSize_.x, contentSize_.y);
    // The content may need to know the size that came out.
    if (needsWidth() || needsHeight()) contentSize_ = layOutContent(width(), height(), position_);
    limit_ = {*scrollsHorizontally_ ? std::max(0.0, contentSize_.x - width()) : 0,
              *scrollsVertically_ ? std::max(0.0, contentSize_.y - height()) : 0};
    if (!isDragging_ && !(motion_ && motion_->isRunning())) {
        const Point inside{std::clamp(position_.x, 0.0, limit_.x), std::clamp(position_.y, 0.0, limit_.y)};
        if (!(inside == position_)) {
            position_ = inside;
            layOutContent(width(), height(), position_);
        }
    }
    if (shownSkin_) {
        shownSkin_->setWidth(width());
        shownSkin_->setHeight(height());
    }
    if (isInvalid(STYLES) && *thumbFactory_) {
        for (Ref<DisplayObject>* thumb : {&verticalThumb_, &horizontalThumb_}) {
            if (*thumb) (*thumb)->dispose();
            *thumb = (*thumbFactory_)();
            (*thumb)->setTouchable(false);
            (*thumb)->setAlpha(*scrollBars_ == ScrollBars::FLOAT ? 0 : 1);
            addChild(*thumb);
        }
    }
    placeContent();
}

void Scroller::placeContent() {
    content_->moveTo(-position_.x, -position_.y);
    content_->setMask(make<Mask>(Rectangle{position_.x, position_.y, width(), height()}));
    layOutScrollBars();
}

void Scroller::layOutScrollBars() {
    const bool hasBars = *scrollBars_ != ScrollBars::NONE;
    if (verticalThumb_) {
        const double length = std::max(16.0, height() * height() / std::max(height(), contentSize_.y));
        verticalThumb_->setVisible(hasBars && limit_.y > 0);
        verticalThumb_->setHeight(length);
        const double share = limit_.y > 0 ? std::clamp(position_.y / limit_.y, 0.0, 1.0) : 0;
        verticalThumb_->moveTo(width() - verticalThumb_->width(), share * (height() - length));
    }
    if (horizontalThumb_) {
        const double length = std::max(16.0, width() * width() / std::max(width(), contentSize_.x));
        horizontalThumb_->setVisible(hasBars && limit_.x > 0);
        horizontalThumb_->setWidth(length);
        const double share = limit_.x > 0 ? std::clamp(position_.x / limit_.x, 0.0, 1.0) : 0;
        horizontalThumb_->moveTo(share * (width() - length), height() - horizontalThumb_->height());
    }
}

void Scroller::showScrollBars() {
    if (*scrollBars_ != ScrollBars::FLOAT) return;
    if (fading_) fading_->cancel();
    const auto setAlpha = [this](double alpha) {
        if (verticalThumb_) verticalThumb_->setAlpha(alpha);
        if (horizontalThumb_) horizontalThumb_->setAlpha(alpha);
    };
    setAlpha(1);
    fading_ =
        Ref<Tween>(&Animator::current().tween(0.3).delay(*hideSeconds_).value(1, 0, bind(this, setAlpha)));
}

void Scroller::setPosition(Point position) {
    if (position == position_) return;
    position_ = position;
    const Point size = layOutContent(width(), height(), position_);
    if (!(size == contentSize_)) invalidate(SIZE);
    placeContent();
    changed();
    raise(ControlEvent::SCROLL);
}

void Scroller::stopScrolling() {
    if (motion_) motion_->cancel();
    motion_ = nullptr;
}

void Scroller::scrollTo(double x, double y, double seconds) {
    stopScrolling();
    const Point start = position_;
    const Point end{x, y};
    if (seconds <= 0) {
        setPosition(end);
        return;
    }
    showScrollBars();
    motion_ = Ref<Tween>(&Animator::current()
                              .tween(seconds)
                              .ease(ease::cubicOut)
                              .value(0, 1,
                                     bind(this,
                                          [this, start, end](double share) {
                                              showScrollBars();
                                              setPosition({start.x + (end.x - start.x) * share,
                                                           start.y + (end.y - start.y) * share});
                                          }))
                              .onComplete(bind(this, [this] { raise(ControlEvent::SCROLL_COMPLETE); })));
}

Point Scroller::restingPlace(Point position) const {
    if (*isSnapping_) {
        if (width() > 0 && limit_.x > 0) position.x = std::round(position.x / width()) * width();
        if (height() > 0 && limit_.y > 0) position.y = std::round(position.y / height()) * height();
    }
    return {std::clamp(position.x, 0.0, limit_.x), std::clamp(position.y, 0.0, limit_.y)};
}

void Scroller::throwOn(Point speed) {
    Point end{position_.x - speed.x * THROW_SECONDS / 3, position_.y - speed.y * THROW_SECONDS / 3};
    if (*isSnapping_) { // one page at a time, whatever the speed
        end.x = std::clamp(end.x, position_.x - width() / 2, position_.x + width() / 2);
        end.y = std::clamp(end.y, position_.y - height() / 2, position_.y + height() / 2);
    }
    end = restingPlace(end);
    const bool isFlick = std::hypot(speed.x, speed.y) > SLOWEST_THROW && !*isSnapping_;
    if (end == position_) {
        raise(ControlEvent::SCROLL_COMPLETE);
    } else {
        scrollTo(end.x, end.y, isFlick ? THROW_SECONDS : SNAP_SECONDS);
    }
}

void Scroller::onTouch(TouchEvent& event) {
    if (!isEnabled()) return;
    const double now = Loop::current().time();
    switch (event.phase) {
        case TouchPhase::BEGAN:
            if (touch_ >= 0) return;
            touch_ = event.id;
            dragStart_ = lastPlace_ = event.onStage;
            lastTime_ = now;
            speed_ = {};
            if (motion_ && motion_->isRunning()) stopScrolling(); // a touch holds what moves
            dragPosition_ = position_;
            return;
        case TouchPhase::MOVED: {
            if (event.id != touch_) return;
            const Point way{event.onStage.x - dragStart_.x, event.onStage.y - dragStart_.y};
            if (!isDragging_) {
                const bool isAcross =
                    limit_.x > 0 && std::abs(way.x) > DRAG_DISTANCE && std::abs(way.x) > std::abs(way.y);
                const bool isDown =
                    limit_.y > 0 && std::abs(way.y) > DRAG_DISTANCE && std::abs(way.y) >= std::abs(way.x);
                if (!isAcross && !isDown) return;
                isDragging_ = true;
                const Ref<Scroller> self(this);
                if (stage() && stage()->touches) stage()->touches->capture(event.id, *this);
                raise(ControlEvent::BEGIN_INTERACTION);
            }
            const auto follow = [this](double position, double limit) {
                if (position >= 0 && position <= limit) return position;
                const double beyond = position < 0 ? position : position - limit;
                return (position < 0 ? 0 : limit) + (*isElastic_ && limit > 0 ? beyond * ELASTICITY : 0);
            };
            const double seconds = std::max(0.001, (now - lastTime_) / 1000);
            const auto blend = [&](double old, double moved) { return old * 0.6 + moved / seconds * 0.4; };
            speed_ = {blend(speed_.x, event.onStage.x - lastPlace_.x),
                      blend(speed_.y, event.onStage.y - lastPlace_.y)};
            lastPlace_ = event.onStage;
            lastTime_ = now;
            showScrollBars();
            setPosition(
                {follow(dragPosition_.x - way.x, limit_.x), follow(dragPosition_.y - way.y, limit_.y)});
            return;
        }
        case TouchPhase::ENDED:
        case TouchPhase::CANCELLED:
            if (event.id != touch_ ||
                (event.phase == TouchPhase::CANCELLED && isDragging_ && event.target() != this)) {
                return; // the child that was touched first hears of the drag
            }
            touch_ = -1;
            if (!std::exchange(isDragging_, false)) return;
            raise(ControlEvent::END_INTERACTION);
            throwOn(now - lastTime_ > 100 ? Point{} : speed_);
            return;
        default: return;
    }
}

void Scroller::onWheel(WheelEvent& event) {
    if (limit_.x <= 0 && limit_.y <= 0) return;
    event.stopPropagation();
    const double step = event.steps * WHEEL_STEP;
    const Point end =
        limit_.y > 0 ? Point{position_.x, position_.y - step} : Point{position_.x - step, position_.y};
    const Point inside{std::clamp(end.x, 0.0, limit_.x), std::clamp(end.y, 0.0, limit_.y)};
    showScrollBars();
    stopScrolling();
    setPosition(inside);
}

int Scroller::horizontalPageCount() const {
    return width() > 0 ? std::max(1, static_cast<int>(std::ceil(contentSize_.x / width() - 0.001))) : 1;
}
int Scroller::horizontalPageIndex() const {
    return width() > 0 ? static_cast<int>(std::round(position_.x / width())) : 0;
}
void Scroller::scrollToPage(int page, double seconds) {
    scrollTo(std::clamp(page * width(), 0.0, limit_.x), position_.y, seconds);
}

} // namespace poker
