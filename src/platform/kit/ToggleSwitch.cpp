#include "kit/ToggleSwitch.h"

#include "display/Mask.h"

namespace poker {

namespace {
constexpr double SLIDE_SECONDS = 0.15;
}

ToggleSwitch::ToggleSwitch() {
    setTouchGroup(true);
    listen(TouchEvent::TOUCH, this, &ToggleSwitch::onTouch);
}

void ToggleSwitch::initialize() {
    onTrack_->addStyleName(ON_TRACK);
    offTrack_->addStyleName(OFF_TRACK);
    thumb_->addStyleName(THUMB);
    onLabel_ = TextRenderer::defaultFactory()();
    offLabel_ = TextRenderer::defaultFactory()();
    for (const Ref<Control>& part :
         std::initializer_list<Ref<Control>>{offTrack_, onTrack_, offLabel_, onLabel_, thumb_}) {
        addChild(part);
    }
    share_ = isSelected_ ? 1 : 0;
}

void ToggleSwitch::setLabels(Words on, Words off) {
    setProperty(onText_, std::move(on));
    setProperty(offText_, std::move(off));
}

void ToggleSwitch::setSelected(bool isSelected) {
    if (isSelected_ == isSelected) return;
    isSelected_ = isSelected;
    raiseBubbling(ControlEvent::CHANGE);
    if (motion_) motion_->cancel();
    if (!isInitialized() || !stage()) {
        share_ = isSelected ? 1 : 0;
        invalidate(SELECTED);
        return;
    }
    motion_ = Ref<Tween>(&Animator::current()
                              .tween(SLIDE_SECONDS)
                              .value(share_, isSelected ? 1 : 0, bind(this, &ToggleSwitch::place)));
}

void ToggleSwitch::place(double share) {
    share_ = share;
    const double x = share * (width() - thumb_->width());
    thumb_->moveTo(x, (height() - thumb_->height()) / 2);
    // The tracks meet under the thumb; at rest only one of them shows.
    const double edge = share <= 0 ? 0 : share >= 1 ? width() : x + thumb_->width() / 2;
    onTrack_->setMask(make<Mask>(Rectangle{0, 0, edge, height()}));
    offTrack_->setMask(make<Mask>(Rectangle{edge, 0, width() - edge, height()}));
    onLabel_->setAlpha(share);
    offLabel_->setAlpha(1 - share);
}

void ToggleSwitch::draw() {
    for (const Ref<Button>& part : {onTrack_, offTrack_, thumb_}) {
        part->setEnabled(isEnabled());
        part->validate();
    }
    saveMeasurements(std::max(onTrack_->width(), offTrack_->width()),
                     std::max(onTrack_->height(), thumb_->height()));
    for (const Ref<Button>& track : {onTrack_, offTrack_}) {
        track->setSize(width(), height());
        track->validate();
    }
    const auto write = [&](TextRenderer& label, const std::string& text, const TextFormat& format,
                           double from) {
        label.setText(text);
        label.setFontStyles(format);
        label.validate();
        label.moveTo(from + (width() - thumb_->width() - label.width()) / 2, (height() - label.height()) / 2);
    };
    write(*onLabel_, onText_, *onFont_, 0);
    write(*offLabel_, offText_, *offFont_, thumb_->width());
    place(share_);
}

void ToggleSwitch::onTouch(TouchEvent& event) {
    if (event.phase == TouchPhase::BEGAN) event.take();
    if (!isEnabled()) return;
    const Point at = event.in(*this);
    if (event.phase == TouchPhase::BEGAN) {
        start_ = at;
        isDragged_ = false;
    } else if (event.phase == TouchPhase::MOVED) {
        isDragged_ = isDragged_ || std::abs(at.x - start_.x) > 3;
        const double room = width() - thumb_->width();
        if (isDragged_ && room > 0) place(std::clamp((at.x - thumb_->width() / 2) / room, 0.0, 1.0));
    } else if (event.phase == TouchPhase::ENDED) {
        const bool wanted = isDragged_ ? share_ > 0.5 : !isSelected_;
        if (wanted != isSelected_) {
            setSelected(wanted);
        } else {
            place(isSelected_ ? 1 : 0);
        }
    } else if (event.phase == TouchPhase::CANCELLED) {
        place(isSelected_ ? 1 : 0);
    }
}

} // namespace poker
