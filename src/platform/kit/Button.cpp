#include "kit/Button.h"

#include "display/Painter.h"
#include "kit/ReplaceChild.h"

namespace poker {

namespace {
bool isGiven(const Ref<DisplayObject>& object) {
    return static_cast<bool>(object);
}
bool isGiven(const Maybe<TextFormat>& format) {
    return format.has_value();
}
} // namespace

Button::Button() {
    setTouchGroup(true);
    listen(TouchEvent::TOUCH, this, &Button::onTouch);
}

Button::Button(Words label, const std::string& style) : Button() {
    setLabel(std::move(label));
    setStyleName(style);
}

void Button::setLabel(Words label) {
    setProperty(label_, std::move(label));
}

void Button::setSkin(Ref<DisplayObject> skin, ButtonState state) {
    Point size;
    if (skin) {
        validateIfControl(*skin);
        size = {skin->width(), skin->height()};
    }
    setStyle(skins_.at(state), Skin{std::move(skin), size}, SKIN);
}

void Button::setPadding(double top, double right, double bottom, double left) {
    setStyle(paddingTop_, top);
    setStyle(paddingRight_, right);
    setStyle(paddingBottom_, bottom);
    setStyle(paddingLeft_, left);
}

TextFormat Button::fontStyles(ButtonState state) const {
    return fonts_.get(state, [](const Maybe<TextFormat>& format) { return isGiven(format); })
        .value_or(TextFormat{});
}

void Button::onTouch(TouchEvent& event) {
    const auto isOver = [&] { return hitTest(event.in(*this)) != nullptr; };
    switch (event.phase) {
        case TouchPhase::HOVER: isHovered_ = true; break;
        case TouchPhase::HOVER_END: isHovered_ = false; break;
        case TouchPhase::BEGAN:
            event.take(); // a disabled button keeps it too
            if (!isTappable() || (countsOnce_ && event.tapCount > 1)) return;
            isPressed_ = isTap_ = true;
            if (!std::isnan(longPressSeconds_)) {
                longPress_ = Loop::current().after(longPressSeconds_ * 1000, bind(this, [this] {
                                                       isTap_ = false;
                                                       raiseBubbling(ControlEvent::LONG_PRESS);
                                                   }));
            }
            break;
        case TouchPhase::MOVED:
            if (isTap_) isPressed_ = isOver();
            if (!isPressed_ && longPress_) longPress_->remove();
            break;
        case TouchPhase::ENDED:
        case TouchPhase::CANCELLED: {
            const bool isTapped =
                isTap_ && event.phase == TouchPhase::ENDED && !event.isDrag && isTappable() && isOver();
            isPressed_ = isTap_ = false;
            if (longPress_) longPress_->remove();
            refreshState();
            if (isTapped) trigger();
            return;
        }
    }
    refreshState();
}

// No finger and no mouse is on it when it comes back.
void Button::onRemovedFromStage() {
    isPressed_ = isHovered_ = isTap_ = false;
    if (longPress_) longPress_->remove();
    refreshState();
}

void Button::trigger() {
    raiseBubbling(ControlEvent::TRIGGERED);
}

ButtonState Button::currentState() const {
    return !isEnabled() ? ButtonState::DISABLED
           : isPressed_ ? ButtonState::DOWN
           : isHovered_ ? ButtonState::HOVER
                        : ButtonState::UP;
}

void Button::refreshState() {
    const ButtonState state = currentState();
    if (state == state_) return;
    state_ = state;
    invalidate(STATE);
}

void Button::show(Ref<DisplayObject>& shown, const Ref<DisplayObject>& wanted, std::size_t index) {
    replaceChild(*this, shown, wanted, index);
    if (auto* observer = dynamic_cast<IStateObserver*>(shown.get())) observer->onState(state_);
}

void Button::draw() {
    refreshState();
    if (isInvalid(SKIN | STATE | STYLES | SELECTED)) {
        const auto given = [](const Ref<DisplayObject>& object) { return isGiven(object); };
        const Skin& skin = skins_.get(state_, [](const Skin& one) { return isGiven(one.object); });
        skinSize_ = skin.size;
        show(shownSkin_, skin.object, 0);
        show(shownIcon_, icons_.get(state_, given), shownSkin_ ? 1 : 0);
    }
    if (isInvalid(TEXT_RENDERER) || (!labelRenderer_ && *hasLabel_)) {
        if (labelRenderer_) labelRenderer_->dispose();
        labelRenderer_ = !*hasLabel_      ? Ref<TextRenderer>()
                         : *labelFactory_ ? (*labelFactory_)()
                                          : TextRenderer::defaultFactory()();
        if (labelRenderer_) addChild(labelRenderer_);
    }
    layOut();
}

void Button::layOut() {
    const bool isAbove = *iconPosition_ == IconPosition::TOP || *iconPosition_ == IconPosition::BOTTOM;
    Point icon;
    if (shownIcon_) {
        fitIcon(*shownIcon_);
        validateIfControl(*shownIcon_);
        icon = {shownIcon_->width(), shownIcon_->height()};
    }
    Point text;
    const bool hasText = labelRenderer_ && !label_.empty();
    const double gap = shownIcon_ && hasText ? *gap_ : 0;
    const double across = *paddingLeft_ + *paddingRight_;
    const double down = *paddingTop_ + *paddingBottom_;
    if (labelRenderer_) {
        labelRenderer_->setVisible(hasText);
        labelRenderer_->setText(label_);
        labelRenderer_->setFontStyles(fontStyles(state_));
        labelRenderer_->setWordWrap(*isWrapped_);
        const double limit = needsWidth() ? maxWidth() : explicitWidth();
        labelRenderer_->setMaxWidth(std::max(0.0, limit - across - (isAbove ? 0 : icon.x + gap)));
        labelRenderer_->validate();
        if (hasText) text = {labelRenderer_->width(), labelRenderer_->height()};
    }
    const Point content = isAbove ? Point{std::max(icon.x, text.x), icon.y + gap + text.y}
                                  : Point{icon.x + gap + text.x, std::max(icon.y, text.y)};
    saveMeasurements(std::max(content.x + across, skinSize_.x), std::max(content.y + down, skinSize_.y));

    if (shownSkin_) {
        shownSkin_->moveTo(0, 0);
        shownSkin_->setWidth(width());
        shownSkin_->setHeight(height());
        validateIfControl(*shownSkin_);
    }
    const double roomX = width() - across - content.x;
    const double roomY = height() - down - content.y;
    const double left = *paddingLeft_ + (*horizontalAlign_ == HorizontalAlign::CENTER  ? roomX / 2
                                         : *horizontalAlign_ == HorizontalAlign::RIGHT ? roomX
                                                                                       : 0);
    const double top = *paddingTop_ + (*verticalAlign_ == VerticalAlign::MIDDLE   ? roomY / 2
                                       : *verticalAlign_ == VerticalAlign::BOTTOM ? roomY
                                                                                  : 0);
    Point iconPlace{left, top};
    Point textPlace{left, top};
    if (isAbove) {
        iconPlace.x += (content.x - icon.x) / 2;
        textPlace.x += (content.x - text.x) / 2;
        (*iconPosition_ == IconPosition::TOP ? textPlace : iconPlace).y +=
            (*iconPosition_ == IconPosition::TOP ? icon.y : text.y) + gap;
    } else {
        iconPlace.y += (content.y - icon.y) / 2;
        textPlace.y += (content.y - text.y) / 2;
        (*iconPosition_ == IconPosition::LEFT ? textPlace : iconPlace).x +=
            (*iconPosition_ == IconPosition::LEFT ? icon.x : text.x) + gap;
    }
    if (shownIcon_) {
        const Rectangle bounds = shownIcon_->bounds();
        shownIcon_->moveTo(shownIcon_->x() - bounds.x + iconPlace.x,
                           shownIcon_->y() - bounds.y + iconPlace.y);
    }
    if (labelRenderer_) labelRenderer_->moveTo(textPlace.x + labelOffset_->x, textPlace.y + labelOffset_->y);
}

void Button::render(Painter& painter) {
    const double scale = isPressed_ ? *scaleWhenDown_ : isHovered_ && isEnabled() ? *scaleWhenHovering_ : 1;
    if (scale != 1) painter.scaleAbout({width() / 2, height() / 2}, scale);
    Control::render(painter);
}

} // namespace poker
