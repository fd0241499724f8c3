#pragma once

#include <functional>

#include "cards/CardModel.h"
#include "display/Image.h"
#include "kernel/Signal.h"
#include "kit/Control.h"

namespace poker::game {

// What cards are made of, one for all of them.
struct CardLook : Object {
    using Skin = std::function<Ref<DisplayObject>()>;
    struct Border {
        double top = 0;
        double right = 0;
        double bottom = 0;
        double left = 0;
    };

    Skin backSkinFactory;
    Skin faceSkinFactory;
    Skin shadowSkinFactory;
    Skin foldSkinFactory;          // over a card that was thrown away
    Skin comboSkinFactory;         // round a card of the own combination
    Skin rewardComboSkinFactory;   // round a card that wins
    Skin rewardNoComboSkinFactory; // over the others
    std::function<Ref<Texture>(int quality)> qualityTextureFactory;
    std::function<Ref<Texture>(int suit)> suitTextureFactory;
    std::function<Ref<Texture>(int quality, int suit)> textureFactory;

    Border shadowBorder;
    double comboSkinBorderPadding = 1;
    double rewardComboSkinBorderPadding = 1;
    double padding = 0;       // between the signs and the edges
    double qualityHeight = 0; // at least; on larger cards all signs grow with the card
    std::uint32_t red = 0xFF0000;
    std::uint32_t black = 0;
};

enum class CardAnimationState : std::uint8_t { NONE, TAKING, OPENING, OPENED };

// A playing card. Its x and y are the middle of the lower edge, about which it turns. Cards come from a
// CardPool.
class Card final : public Styled<Card, Control> {
public:
    Card() { setTouchable(false); }

    int value() const noexcept { return model_.value; }
    void init(int value);
    // For the pool.
    void clear();

    // Turns it face up.
    void open(bool animate);
    bool isOpen() const noexcept { return isOpen_; }
    void setFold(bool isFold) { setProperty(isFold_, isFold, STYLES); }
    bool isFold() const noexcept { return isFold_; }
    // Of the own combination: framed while that may show.
    void setCombo(bool isCombo) { setProperty(isCombo_, isCombo, STYLES); }
    bool isCombo() const noexcept { return isCombo_; }
    void setComboVisible(bool isVisible) { setProperty(isComboVisible_, isVisible, STYLES); }
    bool isComboVisible() const noexcept { return isComboVisible_; }
    // At the showdown.
    void setRewardCombo(bool isCombo) { setProperty(isRewardCombo_, isCombo, STYLES); }
    bool isRewardCombo() const noexcept { return isRewardCombo_; }
    void setRewardNoCombo(bool isOther) { setProperty(isRewardNoCombo_, isOther, STYLES); }
    bool isRewardNoCombo() const noexcept { return isRewardNoCombo_; }
    void clearReward();

    CardAnimationState animationState() const noexcept { return animationState_; }
    void setAnimationState(CardAnimationState state);
    Signal<Card&> animationStateChanged;

    void setLook(Ref<const CardLook> look) { setStyle(look_, std::move(look)); }

protected:
    void draw() override;

private:
    void turn();
    void layOutFace();
    Ref<Image> sign(Ref<Image>& image, const Ref<Texture>& texture, double height);

    cards::CardModel model_;
    Style<Ref<const CardLook>> look_;
    CardAnimationState animationState_ = CardAnimationState::NONE;
    bool isOpen_ = false;
    bool isFold_ = false;
    bool isCombo_ = false;
    bool isComboVisible_ = false;
    bool isRewardCombo_ = false;
    bool isRewardNoCombo_ = false;

    // Made when first needed.
    Ref<DisplayObject> back_;
    Ref<DisplayContainer> face_;
    Ref<DisplayObject> ground_;
    Ref<Image> picture_;
    Ref<Image> quality_;
    Ref<Image> suit_;
    Ref<DisplayObject> shadow_;
    Ref<DisplayObject> fold_;
    Ref<DisplayObject> combo_;
    Ref<DisplayObject> rewardCombo_;
    Ref<DisplayObject> rewardNoCombo_;
};

} // namespace poker::game
