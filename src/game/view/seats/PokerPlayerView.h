#pragma once

#include "kit/LayoutGroup.h"
#include "profile/GameAvatar.h"

namespace poker {
class Image;
class Tween;
} // namespace poker
namespace poker::profile {
class AvatarProgress;
class Gifts;
} // namespace poker::profile

namespace poker::game {

// The player in his seat: his avatar, what he has been given, and the ring that shows how much of his
// time is left. Raises "triggered" when he is tapped.
class PokerPlayerView final : public Styled<PokerPlayerView, LayoutGroup> {
public:
    // Once in each turn: when little time is left, and when there is none.
    static constexpr EventName<ControlEvent> ON_PROGRESS_TIME_ALERT{"on_progress_time_alert"};
    static constexpr EventName<ControlEvent> ON_TIME_OVER{"on_time_over"};

    PokerPlayerView(Ref<profile::GameAvatar> avatar, double width, double height);

    // None is nobody.
    void setUserModel(const Ref<player::UserBaseModel>& user) { avatar_->setData(user); }
    profile::GameAvatar& avatar() const noexcept { return *avatar_; }
    profile::Gifts& gifts() const noexcept { return *gifts_; }

    // A running ring goes on from where it is.
    void showProgress(double seconds);
    void hideProgress();
    double progress() const;
    void clear();

private:
    void onProgress(double ratio);

    Ref<Image> glow_; // of the player whose turn it is
    Ref<profile::AvatarProgress> ring_;
    Ref<profile::GameAvatar> avatar_;
    Ref<profile::Gifts> gifts_;
    Ref<Tween> turn_;
    bool isAlerted_ = false;
};

} // namespace poker::game
