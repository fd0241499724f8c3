#include "game/view/cards/Card.h"

#include <algorithm>

#include "display/Animator.h"
#include "foundation/sound/SoundService.h"

namespace poker::game {

using cards::CardModel;
using cards::Rank;
using foundation::SoundName;
using foundation::SoundService;

namespace {

// Of the card's height.
constexpr double QUALITY_SHARE = 0.285;
constexpr double SUIT_SHARE = 0.2;
constexpr double PICTURE_SHARE = 0.44;

constexpr double TURN_DELAY = 0.1;
constexpr double HALF_TURN = 0.2;

bool isCourt(int quality) {
    return quality >= Rank::JACK && quality <= Rank::KING;
}

} // namespace

void Card::init(int value) {
    if (value == model_.value) return;
    model_ = CardModel(value);
    invalidate(DATA);
}

void Card::clear() {
    removeFromParent();
    init(CardModel::EMPTY);
    moveTo(0, 0);
    setRotation(0);
    setScale(1);
    setAlpha(1);
    setVisible(true);
    setProperty(isOpen_, false);
    setFold(false);
    setCombo(false);
    clearReward();
    // Raises no event: whoever takes the card next waits until it is turned over again.
    animationState_ = CardAnimationState::NONE;
}

void Card::clearReward() {
    setRewardCombo(false);
    setRewardNoCombo(false);
}

void Card::setAnimationState(CardAnimationState state) {
    if (std::exchange(animationState_, state) != state) animationStateChanged.dispatch(*this);
}

void Card::open(bool animate) {
    if (isOpen_) return;
    if (!animate) {
        setProperty(isOpen_, true);
        setAnimationState(CardAnimationState::OPENED);
        return;
    }
    if (animationState_ == CardAnimationState::OPENING) return;
    setAnimationState(CardAnimationState::OPENING);
    Animator::current()
        .tween(*this, HALF_TURN)
        .to(property::SCALE_X, 0.1)
        .to(property::ALPHA, 0.2)
        .delay(TURN_DELAY)
        .onStart([] { SoundService::getInstance()->playSound(SoundName::OPEN_CARDS, 0, true); })
        .onComplete(bind(this, &Card::turn));
}

void Card::turn() {
    setProperty(isOpen_, true);
    Animator::current()
        .tween(*this, HALF_TURN)
        .to(property::SCALE_X, 1)
        .to(property::ALPHA, 1)
        .onComplete(bind(this, [this] { setAnimationState(CardAnimationState::OPENED); }));
}

void Card::draw() {
    saveMeasurements(0, 0);
    if (!*look_) return;
    const CardLook& look = **look_;
    if (isInvalid(SIZE)) setPivot(width() / 2, height());
    if (isOpen_ && isInvalid(DATA | SIZE | STYLES)) layOutFace();

    std::size_t layer = 0;
    const auto show = [&](bool isShown, Ref<DisplayObject>& skin, const CardLook::Skin& make,
                          const CardLook::Border& border = {}) {
        if (!isShown) {
            if (skin) skin->removeFromParent();
            return;
        }
        if (!skin) skin = make();
        skin->moveTo(-border.left, -border.top);
        skin->setWidth(border.left + width() + border.right);
        skin->setHeight(border.top + height() + border.bottom);
        if (childIndex(*skin) != static_cast<int>(layer)) addChildAt(skin, layer);
        ++layer;
    };
    const auto evenly = [](double border) -> CardLook::Border { return {border, border, border, border}; };
    show(isRewardCombo_, rewardCombo_, look.rewardComboSkinFactory,
         evenly(look.rewardComboSkinBorderPadding));
    show(isCombo_ && isComboVisible_, combo_, look.comboSkinFactory, evenly(look.comboSkinBorderPadding));
    show(static_cast<bool>(look.shadowSkinFactory), shadow_, look.shadowSkinFactory, look.shadowBorder);
    show(!isOpen_, back_, look.backSkinFactory);
    if (isOpen_) {
        if (childIndex(*face_) != static_cast<int>(layer)) addChildAt(face_, layer);
        ++layer;
    } else if (face_) {
        face_->removeFromParent();
    }
    show(isFold_, fold_, look.foldSkinFactory);
    show(isRewardNoCombo_, rewardNoCombo_, look.rewardNoComboSkinFactory);
}

void Card::layOutFace() {
    const CardLook& look = **look_;
    if (!face_) {
        face_ = make<DisplayContainer>();
        ground_ = look.faceSkinFactory();
        face_->addChild(ground_);
    }
    ground_->setWidth(width());
    ground_->setHeight(height());
    const bool isOnCard = CardModel::isOpen(model_.value);
    for (const Ref<Image>& image : {picture_, quality_, suit_}) {
        if (image) image->setVisible(isOnCard);
    }
    if (!isOnCard) return;

    const double padding = look.padding;
    const Ref<Texture> texture = look.textureFactory(model_.quality, model_.suit);
    const bool isFigure = isCourt(model_.quality);
    const Ref<Image> picture = sign(picture_, texture, PICTURE_SHARE * height());
    if (isFigure) {
        picture->setInk(Ink::PLAIN);
        picture->setColor(0xFFFFFF);
        picture->setWidth(width() - 2 * padding);
        picture->setHeight(height() - 2 * padding);
    }
    picture->moveTo(width() - picture->width() - padding, height() - picture->height() - padding);

    const Ref<Image> quality = sign(quality_, look.qualityTextureFactory(model_.quality),
                                    std::max(look.qualityHeight, QUALITY_SHARE * height()));
    const Ref<Image> suit = sign(suit_, look.suitTextureFactory(model_.suit), SUIT_SHARE * height());
    // One above the other, the wider one at the edge.
    const double middle = padding + std::max(quality->width(), suit->width()) / 2;
    quality->moveTo(middle - quality->width() / 2, padding);
    suit->moveTo(middle - suit->width() / 2, padding + quality->height());
}

Ref<Image> Card::sign(Ref<Image>& image, const Ref<Texture>& texture, double height) {
    if (image) {
        image->setTexture(texture);
    } else {
        image = make<Image>(texture);
        face_->addChild(image);
    }
    image->setScale(1);
    image->readjustSize();
    image->setScale(height / texture->height());
    image->setInk(Ink::DISTANCE_FIELD);
    image->setColor(model_.color() == 0 ? (*look_)->black : (*look_)->red);
    return image;
}

} // namespace poker::game
