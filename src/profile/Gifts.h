#pragma once

#include "display/Image.h"
#include "kit/LayoutGroup.h"

namespace poker {
class TouchEvent;
class Tween;
} // namespace poker

namespace poker::profile {

// What a slide show shows of one of the player's gifts.
class Gift : public DisplayContainer {
public:
    explicit Gift(int id) : id_(id) {}
    int id() const noexcept { return id_; }

private:
    int id_;
};

class GiftWithTexture final : public Gift {
public:
    using Gift::Gift;
    void setTexture(const Ref<Texture>& texture);

private:
    Ref<Image> image_;
};

// The gifts of a player at the table, one after another.
class Gifts : public Styled<Gifts, LayoutGroup> {
public:
    // With the id of the gift on show. It bubbles.
    static constexpr EventName<DisplayEvent, int> TOUCH_GIFT_AVATAR{"touch_gift_avatar"};

    Gifts();

    // Ignored when a gift with its id is there.
    void addGift(const Ref<Gift>& gift);
    void removeGiftById(int id);
    void removeAll();
    Ref<Gift> getGiftById(int id) const;

    // Seconds that a gift stays, and that it takes to fade.
    double delay() const noexcept { return delay_; }
    void setDelay(double seconds) noexcept { delay_ = seconds; }
    double tweenTime() const noexcept { return tweenTime_; }
    void setTweenTime(double seconds) noexcept { tweenTime_ = seconds; }

    double padding() const { return paddingTop_; }
    void setPadding(double padding);
    double paddingLeft() const { return paddingLeft_; }
    double paddingTop() const { return paddingTop_; }
    double paddingRight() const { return paddingRight_; }
    double paddingBottom() const { return paddingBottom_; }
    void setPaddingLeft(double padding) { setStyle(paddingLeft_, padding); }
    void setPaddingTop(double padding) { setStyle(paddingTop_, padding); }
    void setPaddingRight(double padding) { setStyle(paddingRight_, padding); }
    void setPaddingBottom(double padding) { setStyle(paddingBottom_, padding); }

protected:
    void draw() override;

private:
    void onTouch(TouchEvent& event);
    void fitNewGifts();
    void refresh();
    void scheduleNext();
    void showNext() { show(next()); }
    Ref<Gift> next() const;
    void show(const Ref<Gift>& gift);
    void center(Gift& gift) const;

    std::vector<Ref<Gift>> gifts_;
    std::vector<Ref<Gift>> unfitted_; // until the control has a size
    Ref<Gift> current_;
    Ref<Tween> turn_; // while there are several
    double delay_ = 5;
    double tweenTime_ = 1;
    Style<double> paddingLeft_{0};
    Style<double> paddingTop_{0};
    Style<double> paddingRight_{0};
    Style<double> paddingBottom_{0};
};

} // namespace poker::profile
