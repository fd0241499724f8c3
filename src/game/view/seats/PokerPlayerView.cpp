#include "game/view/seats/PokerPlayerView.h"

#include "controls/View.h"
#include "display/Animator.h"
#include "profile/AvatarProgress.h"
#include "profile/Gifts.h"

namespace poker::game {

namespace {
constexpr double RING = 2.5; // what shows of it round the avatar
constexpr double GIFT = 25;
constexpr double ALERT = 0.7;
constexpr std::uint32_t BACKDROP = 0x1A1A1A;
constexpr double GLOW = 14; // as far as it shines
constexpr std::uint32_t LAMP = 0xFFE08A;
} // namespace

PokerPlayerView::PokerPlayerView(Ref<profile::GameAvatar> avatar, double width, double height)
    : avatar_(std::move(avatar)) {
    setSize(width, height);
    glow_ = add(scale9("seat_glow"), {.left = -GLOW, .right = -GLOW, .top = -GLOW, .bottom = -GLOW});
    glow_->setColor(LAMP);
    glow_->setTouchable(false);
    glow_->setVisible(false);
    const auto backdrop = add(scale9("avatar_progress_bg"), {.left = 0, .right = 0, .top = 0, .bottom = 0});
    backdrop->setColor(BACKDROP);
    ring_ = add(make<profile::AvatarProgress>(), {.left = 0, .right = 0, .top = 0, .bottom = 0});
    ring_->setVisible(false);
    add(avatar_, {.left = RING, .right = RING, .top = RING, .bottom = RING});
    // Half beside the avatar, so that the face can be seen.
    gifts_ = add(make<profile::Gifts>(),
                 {.left = RING - GIFT / 2, .bottom = RING + DEFAULT_INDENT, .width = GIFT, .height = GIFT});
    gifts_->setPadding(TINY_INDENT);
}

void PokerPlayerView::showProgress(double seconds) {
    if (turn_) turn_->cancel();
    isAlerted_ = false;
    ring_->setVisible(true);
    glow_->setVisible(true);
    turn_ = Ref<Tween>(&Animator::current()
                            .tween(*ring_, seconds)
                            .value(ring_->ratio(), 1, bind(this, &PokerPlayerView::onProgress))
                            .ease(ease::linear)
                            .onComplete(bind(this, [this] { raise(ON_TIME_OVER); })));
}

void PokerPlayerView::onProgress(double ratio) {
    ring_->setRatio(ratio);
    if (ratio < ALERT || isAlerted_) return;
    isAlerted_ = true;
    raise(ON_PROGRESS_TIME_ALERT);
}

void PokerPlayerView::hideProgress() {
    if (turn_) turn_->cancel();
    turn_ = nullptr;
    ring_->setRatio(0);
    ring_->setVisible(false);
    glow_->setVisible(false);
}

double PokerPlayerView::progress() const {
    return ring_->ratio();
}

void PokerPlayerView::clear() {
    hideProgress();
    avatar_->clearAll();
    avatar_->setShowAwayView(false);
}

} // namespace poker::game
