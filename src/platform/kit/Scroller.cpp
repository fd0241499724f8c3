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
    if (pullView_) validateIfControl(*pullView_);
    measureLimits();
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

void Scroller::measureLimits() {
    limit_ = {*scrollsHorizontally_ ? std::max(0.0, contentSize_.x - width()) : 0,
              *scrollsVertically_ ? std::max(0.0, contentSize_.y - height()) : 0};
    if (isPullActive_) limit_.y += pullView_->height();
}

void Scroller::setBottomPullView(Ref<DisplayObject> view) {
    if (pullView_ == view) return;
    setBottomPullActive(false);
    if (pullView_) pullView_->removeFromParent();
    pullView_ = std::move(view);
    if (pullView_) content_->addChild(pullView_);
    invalidate(SIZE);
}

void Scroller::setBottomPullActive(bool isActive) {
    if (!pullView_ || isPullActive_ == isActive) return;
    isPullActive_ = isActive;
    measureLimits();
    if (!isActive && !isDragging_ && position_.y > limit_.y) scrollTo(position_.x, limit_.y, SNAP_SECONDS);
    invalidate(SIZE);
}

// How much of the pull view shows.
double Scroller::bottomPull() const {
    if (!pullView_ || isPullActive_ || pullView_->height() <= 0) return 0;
    return std::max(0.0, position_.y - limit_.y) / pullView_->height();
}

void Scroller::placeContent() {
    if (pullView_) {
        pullView_->moveTo((width() - pullView_->width()) / 2, std::max(contentSize_.y, height()));
    }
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
    setScrollBarAlpha(1);
    fading_ = Ref<Tween>(
        &Animator::current().tween(*hideSeconds_).value(1, 0, bind(this, &Scroller::setScrollBarAlpha)));
}

void Scroller::hideScrollBars() {
    if (fading_) fading_->cancel();
    setScrollBarAlpha(0);
}

void Scroller::setScrollBarAlpha(double alpha) {
    if (verticalThumb_) verticalThumb_->setAlpha(alpha);
    if (horizontalThumb_) horizontalThumb_->setAlpha(alpha);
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

void Scroller::halt() {
    if (motion_) motion_->cancel();
    motion_ = nullptr;
}

void Scroller::startScrolling() {
    if (!std::exchange(isScrolling_, true)) raise(SCROLL_START);
}

void Scroller::completeScrolling() {
    if (std::exchange(isScrolling_, false)) raise(ControlEvent::SCROLL_COMPLETE);
}

void Scroller::stopScrolling() {
    halt();
    if (!isDragging_) completeScrolling();
}

void Scroller::jumpTo(Point position) {
    halt();
    const Ref<Scroller> self(this);
    if (!(position == position_)) {
        startScrolling();
        setPosition(position);
    }
    if (!isDragging_) completeScrolling();
}

void Scroller::onRemovedFromStage() {
    halt();
    touch_ = -1;
    isDragging_ = isScrolling_ = false;
    invalidate(SCROLL); // comes back within its limits
}

void Scroller::scrollTo(double x, double y, double seconds) {
    const Point end{x, y};
    if (seconds <= 0) {
        jumpTo(end);
        return;
    }
    halt();
    const Ref<Scroller> self(this);
    const Point start = position_;
    startScrolling();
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
                              .onComplete(bind(this, &Scroller::completeScrolling)));
}

void Scroller::scrollToEnd(double seconds) {
    validate();
    // What was never in sight is only guessed.
    for (int round = 0; round < 8; ++round) {
        const Point limit = limit_;
        contentSize_ = layOutContent(width(), height(), {position_.x, limit.y});
        measureLimits();
        if (limit == limit_) break;
    }
    contentSize_ = layOutContent(width(), height(), position_);
    scrollTo(position_.x, limit_.y, seconds);
}

Point Scroller::restingPlace(Point position) const {
    const auto onPage = [this](double place, double page, double limit) {
        if (!*isSnapping_ || page <= 0) return std::clamp(place, 0.0, limit);
        const double whole = std::clamp(std::round(place / page) * page, 0.0, limit);
        // The last page may be a short one.
        return std::abs(limit - place) < std::abs(whole - place) ? limit : whole;
    };
    return {onPage(position.x, pageWidth(), limit_.x), onPage(position.y, height(), limit_.y)};
}

void Scroller::throwOn(Point speed) {
    Point end{position_.x - speed.x * THROW_SECONDS / 3, position_.y - speed.y * THROW_SECONDS / 3};
    if (*isSnapping_) { // one page at a time, whatever the speed
        end.x = std::clamp(end.x, position_.x - pageWidth() / 2, position_.x + pageWidth() / 2);
        end.y = std::clamp(end.y, position_.y - height() / 2, position_.y + height() / 2);
    }
    end = restingPlace(end);
    const bool isFlick = std::hypot(speed.x, speed.y) > SLOWEST_THROW && !*isSnapping_;
    if (end == position_) {
        completeScrolling();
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
            if (motion_ && motion_->isRunning()) halt(); // a touch holds what moves
            dragPosition_ = position_;
            return;
        case TouchPhase::MOVED: {
            if (event.id != touch_) return;
            const Point way{event.onStage.x - dragStart_.x, event.onStage.y - dragStart_.y};
            if (!isDragging_) {
                const bool isAcross =
                    limit_.x > 0 && std::abs(way.x) > DRAG_DISTANCE && std::abs(way.x) > std::abs(way.y);
                const bool isDown = (limit_.y > 0 || pullView_) && std::abs(way.y) > DRAG_DISTANCE &&
                                    std::abs(way.y) >= std::abs(way.x);
                if (!isAcross && !isDown) return;
                isDragging_ = true;
                const Ref<Scroller> self(this);
                if (stage() && stage()->touches) stage()->touches->capture(event.id, *this);
                raise(ControlEvent::BEGIN_INTERACTION);
                startScrolling();
                if (!isDragging_) return; // a listener took it off the stage
            }
            const auto follow = [this](double position, double limit, bool isPullable) {
                if (position >= 0 && position <= limit) return position;
                const double beyond = position < 0 ? position : position - limit;
                return (position < 0 ? 0 : limit) + (*isElastic_ && isPullable ? beyond * ELASTICITY : 0);
            };
            const double seconds = std::max(0.001, (now - lastTime_) / 1000);
            const auto blend = [&](double old, double moved) { return old * 0.6 + moved / seconds * 0.4; };
            speed_ = {blend(speed_.x, event.onStage.x - lastPlace_.x),
                      blend(speed_.y, event.onStage.y - lastPlace_.y)};
            lastPlace_ = event.onStage;
            lastTime_ = now;
            showScrollBars();
            setPosition({follow(dragPosition_.x - way.x, limit_.x, limit_.x > 0),
                         follow(dragPosition_.y - way.y, limit_.y, limit_.y > 0 || pullView_)});
            if (const double share = bottomPull(); share > 0) raise(BOTTOM_PULL, share);
            return;
        }
        case TouchPhase::ENDED:
        case TouchPhase::CANCELLED:
            if (event.id != touch_ ||
                (event.phase == TouchPhase::CANCELLED && isDragging_ && event.target() != this)) {
                return; // the child that was touched first hears of the drag
            }
            touch_ = -1;
            if (!std::exchange(isDragging_, false)) {
                if (isScrolling_ && !(motion_ && motion_->isRunning())) throwOn({}); // it held what moved
                return;
            }
            raise(ControlEvent::END_INTERACTION);
            if (event.phase == TouchPhase::ENDED && bottomPull() >= 1) {
                setBottomPullActive(true);
                raise(BOTTOM_PULL_ACTIVATED);
            }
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
    jumpTo(inside);
}

int Scroller::horizontalPageCount() const {
    return pageWidth() > 0 ? 1 + static_cast<int>(std::ceil(limit_.x / pageWidth() - 0.001)) : 1;
}
int Scroller::horizontalPageIndex() const {
    if (limit_.x > 0 && position_.x >= limit_.x) return horizontalPageCount() - 1;
    return pageWidth() > 0 ? static_cast<int>(std::round(position_.x / pageWidth())) : 0;
}
void Scroller::scrollToPage(int page, double seconds) {
    scrollTo(std::clamp(page * pageWidth(), 0.0, limit_.x), position_.y, seconds);
}

} // namespace poker
