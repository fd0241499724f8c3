#include "lobby/GameTypeButton.h"

#include "assets/AssetUtil.h"
#include "display/Movements.h"
#include "kit/PopUpLayer.h"

namespace poker::lobby {

void PlayNowButtonView::initialize() {
    setTouchable(false);
    const auto add = [this](double size, bool isTinted, const Ref<DisplayContainer>& centred) {
        auto image = make<Image>(assets::AssetUtil::getInstance()->getTexture("play_now_icon"));
        image->setWidth(size);
        image->setHeight(size);
        if (isTinted) image->setColor(COLOR);
        centred->addChild(image);
        centred->setPivot(size / 2, size / 2);
        centred->moveTo(explicitWidth() / 2, explicitHeight() / 2);
        addChild(centred);
        return centred;
    };
    const double size = explicitWidth();
    outer_ = add(size, true, make<Blur>(2.5));
    inner_ = add(size, true, make<DisplayContainer>());
    outer_->setAlpha(0.5);
    inner_->setAlpha(0.5);
    add(size, false, make<DisplayContainer>());
    add(size - 2, true, make<DisplayContainer>()); // a bright rim stays
}

void PlayNowButtonView::start() {
    constexpr double PAUSE = 2;
    const double strength = isCovered(*this) ? 0 : 1;
    Movements& beats = Animator::current().together(*this);
    for (const auto& [seconds, outer, inner] : {std::tuple{0.3, 0.8, 0.3}, {0.4, 0.5, 0.2}}) {
        beats.move(*outer_, seconds).to(property::SCALE, 1 + strength * outer).repeat(1, true);
        beats.move(*inner_, seconds).to(property::SCALE, 1 + strength * inner).repeat(1, true);
        beats.then();
    }
    beats.then(PAUSE).onComplete(bind(this, &PlayNowButtonView::start));
}

void GameTypeButton::setPicture(const Ref<DisplayObject>& picture) {
    light_->removeChildren();
    light_->addChild(picture);
    setIcon(light_);
}

void GameTypeButton::setIconFilter(std::uint32_t color, double blur) {
    lightColor_ = color;
    lightWidth_ = blur;
    shine();
}

void GameTypeButton::setEnabled(bool isEnabled) {
    if (this->isEnabled() == isEnabled) return;
    Button::setEnabled(isEnabled);
    setAlpha(isEnabled ? 1 : 0.35);
    shine();
}

void GameTypeButton::shine() {
    light_->setLight(isEnabled() ? lightColor_ : 0, lightWidth_);
}

void GameTypeButton::draw() {
    Button::draw();
    if (!shownIcon()) return;
    const auto aboveIcon = static_cast<std::size_t>(childIndex(*shownIcon())) + 1;
    if (*slash_) drawSlash(aboveIcon);
    drawView(aboveIcon);
}

void GameTypeButton::drawSlash(std::size_t index) {
    DisplayObject& slash = **slash_;
    if (slash.parent() != this) addChildAt(*slash_, index);
    slash.setRotation(0);
    slash.setWidth(width() / 2);
    slash.setHeight(height());
    slash.moveTo(0.9 * width(), 0);
    slash.setRotation(SLASH_ANGLE);
    // A text beneath the picture ends at the stroke.
    if (iconPosition() == IconPosition::TOP && labelRenderer())
        labelRenderer()->setX(slash.bounds().x - labelRenderer()->width() + labelOffset().x);
}

void GameTypeButton::drawView(std::size_t index) {
    if (isInvalid(BUTTON_VIEW)) {
        if (view_) view_->dispose();
        view_ = *viewFactory_ ? (*viewFactory_)() : Ref<ButtonView>();
        if (view_) {
            addChildAt(view_, index);
            view_->validate();
            view_->start();
        }
    }
    if (!view_) return;
    view_->setVisible(isEnabled());
    const Rectangle icon = shownIcon()->bounds();
    view_->moveTo(icon.x + (icon.width - view_->width()) / 2 + viewOffset_->x,
                  icon.y + (icon.height - view_->height()) / 2 + viewOffset_->y);
}

} // namespace poker::lobby
