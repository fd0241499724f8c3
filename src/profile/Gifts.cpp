#include "profile/Gifts.h"

#include <algorithm>

#include "display/Animator.h"
#include "display/Touch.h"

namespace poker::profile {

void GiftWithTexture::setTexture(const Ref<Texture>& texture) {
    if (image_) {
        image_->setTexture(texture);
        image_->readjustSize();
    } else {
        image_ = make<Image>(texture);
    }
    addChild(image_);
}

Gifts::Gifts() {
    listen(TouchEvent::TOUCH, this, &Gifts::onTouch);
}

void Gifts::addGift(const Ref<Gift>& gift) {
    if (getGiftById(gift->id())) return;
    gifts_.push_back(gift);
    unfitted_.push_back(gift);
    gift->setAlpha(0);
    addChild(gift);
    invalidate(DATA);
}

void Gifts::removeGiftById(int id) {
    const Ref<Gift> gift = getGiftById(id);
    if (!gift) return;
    std::erase(gifts_, gift);
    std::erase(unfitted_, gift);
    removeChild(*gift);
    invalidate(DATA);
}

void Gifts::removeAll() {
    if (gifts_.empty()) return;
    for (const Ref<Gift>& gift : gifts_)
        removeChild(*gift);
    gifts_.clear();
    unfitted_.clear();
    invalidate(DATA);
}

Ref<Gift> Gifts::getGiftById(int id) const {
    const auto gift = std::ranges::find(gifts_, id, [](const Ref<Gift>& each) { return each->id(); });
    return gift == gifts_.end() ? nullptr : *gift;
}

void Gifts::setPadding(double padding) {
    setPaddingLeft(padding);
    setPaddingTop(padding);
    setPaddingRight(padding);
    setPaddingBottom(padding);
}

void Gifts::draw() {
    LayoutGroup::draw();
    if (isInvalid(DATA | SIZE)) fitNewGifts();
    if (isInvalid(DATA)) refresh();
    if (isInvalid(SIZE) && current_) center(*current_);
}

void Gifts::fitNewGifts() {
    if (needsWidth() || needsHeight()) return; // without a size of its own it is as large as its gifts
    const double room = width() - paddingLeft_ - paddingRight_;
    const double height = this->height() - paddingTop_ - paddingBottom_;
    if (room <= 0 || height <= 0) return;
    for (const Ref<Gift>& gift : unfitted_) {
        const Rectangle picture = gift->localBounds();
        if (!picture.isEmpty()) gift->setScale(std::min(room / picture.width, height / picture.height));
    }
    unfitted_.clear();
}

void Gifts::refresh() {
    const bool isOnShow = std::ranges::find(gifts_, current_) != gifts_.end();
    if (!isOnShow) showNext();
    if (gifts_.size() < 2) {
        if (turn_) turn_->cancel();
        turn_ = nullptr;
    } else if (!turn_) {
        if (isOnShow) showNext();
        scheduleNext();
    }
}

void Gifts::scheduleNext() {
    turn_ = Animator::current().delayedCall(delay_, bind(this, [this] {
                                                scheduleNext();
                                                showNext();
                                            }));
}

Ref<Gift> Gifts::next() const {
    if (gifts_.empty()) return nullptr;
    const auto current = std::ranges::find(gifts_, current_);
    return current == gifts_.end() || current + 1 == gifts_.end() ? gifts_.front() : *(current + 1);
}

void Gifts::show(const Ref<Gift>& gift) {
    if (gift == current_) return;
    const auto fade = [this](Gift& each, double alpha) {
        Animator::current().tween(each, tweenTime_).to(property::ALPHA, alpha);
    };
    if (current_) fade(*current_, 0);
    current_ = gift;
    if (!current_) return;
    center(*current_);
    fade(*current_, 1);
}

void Gifts::center(Gift& gift) const {
    gift.moveTo((width() - gift.width()) / 2, (height() - gift.height()) / 2);
}

// The avatar below doesn't get the tap.
void Gifts::onTouch(TouchEvent& event) {
    if (event.phase != TouchPhase::BEGAN || !current_) return;
    event.take();
    raiseBubbling(TOUCH_GIFT_AVATAR, current_->id());
}

} // namespace poker::profile
