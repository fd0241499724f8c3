#pragma once

#include "controls/View.h"
#include "game/view/seats/BasePlaceViewMediator.h"
#include "profile/PopUpMenu.h"
#include "profile/VideoAvatar.h"

namespace poker::theme {
class Look;
}
namespace poker::game {
class PlayerMenu;
}

namespace poker::lobby {

// A seat of the lobby's table: who sits there, or a free one to tap.
class LobbyPlaceView final : public Styled<LobbyPlaceView, LayoutGroup> {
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

void dressLobbyPlace(theme::Look& look);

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

} // namespace poker::lobby
