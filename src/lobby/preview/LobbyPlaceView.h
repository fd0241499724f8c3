#pragma once

#include "controls/View.h"
#include "game/view/seats/VideoPlaceView.h"
#include "game/view/seats/VideoPlaceViewMediator.h"
#include "profile/PopUpMenu.h"
#include "profile/VideoAvatar.h"

namespace poker::game {
class PlayerMenu;
}

namespace poker::lobby {

// A seat of the lobby's table: who sits there, or a free one to tap.
class LobbyPlaceView : public Styled<LobbyPlaceView, LayoutGroup> {
public:
    // Bubbles, with the seat's index.
    static constexpr EventName<DisplayEvent, int> SIT_BUTTON_TRIGGERED{"sit_button_triggered"};
    static constexpr EventName<ControlEvent> AVATAR_TRIGGERED{"avatar_triggered"};
    static constexpr EventName<ControlEvent, profile::PopUpMenuItem> AVATAR_BUTTON_TRIGGERED{
        "avatar_button_triggered"};

    static constexpr double WIDTH = 100;
    static constexpr double HEIGHT = 85;

    explicit LobbyPlaceView(int index);

    int index() const noexcept { return index_; }
    void showPlayerView();
    void hidePlayerView();
    profile::LobbyGameAvatar& avatar() const noexcept { return *avatar_; }
    profile::PopUpMenu& avatarMenu() const noexcept { return *menu_; }
    void dispose() override;

private:
    int index_;
    Ref<Button> chair_;
    Ref<profile::LobbyGameAvatar> avatar_;
    Ref<profile::PopUpMenu> menu_ = make<profile::PopUpMenu>();
};

// The same at a table with web-cams: who sits there can be seen live.
class LobbyVideoPlaceView final : public LobbyPlaceView, public game::IVideoPlaceView {
public:
    explicit LobbyVideoPlaceView(int index) : LobbyPlaceView(index) { avatar().setVideo(true); }

    int index() const override { return LobbyPlaceView::index(); }
    void setPauseVideo(bool isPaused) override { avatar().setPause(isPaused); }
    void showLoadingBar() override { avatar().setShowLoadingBar(true); }
    void hideLoadingBar() override { avatar().setShowLoadingBar(false); }
    void showStream(const Ref<profile::IVideoSource>& stream) override { avatar().setStreamObject(stream); }
    void clearStream() override { avatar().setStreamObject(nullptr); }
};

class LobbyPlaceViewMediator final : public game::BasePlaceViewMediator {
public:
    void initialize() override;

private:
    void addCreatePokerGameListener() override;
    int index() const override { return view->index(); }
    void onTakePlace() override;
    void initPlayer() override;
    void clearPlayer() override;

    Inject<LobbyPlaceView> view;
    Inject<game::PlayerMenu> menu;
};

class LobbyVideoPlaceViewMediator final : public game::VideoPlaceViewMediator {
    void addCreatePokerGameListener() override;
};

} // namespace poker::lobby
