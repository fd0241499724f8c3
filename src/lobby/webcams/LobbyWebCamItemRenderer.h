#pragma once

#include "kit/Rows.h"
#include "popup/Windows.h"
#include "profile/PopUpMenu.h"
#include "profile/VideoAvatar.h"
#include "video/records/StreamContract.h"

namespace poker::game {
class PlayerMenu;
}
namespace poker::player {
class UserService;
}
namespace poker::video {
class LobbyVideoService;
}

namespace poker::lobby {

// Somebody's web-cam in the lobby, by the name of its stream: who he is, and where he plays.
class LobbyWebCamItemRenderer final : public RowOf<LobbyWebCamItemRenderer, Text> {
public:
    static constexpr EventName<ControlEvent> OPEN_TABLE{"open_table"};
    static constexpr EventName<ControlEvent, profile::PopUpMenuItem> AVATAR_BUTTON_TRIGGERED{
        "avatar_button_triggered"};

    LobbyWebCamItemRenderer();

    void setContract(const video::StreamContract& contract);
    void showStream(const Ref<profile::IVideoSource>& stream);
    void clearStream();
    profile::LobbyVideoAvatar& avatar() const noexcept { return *avatar_; }
    profile::PopUpMenu& avatarMenu() const noexcept { return *menu_; }
    void dispose() override;

private:
    Ref<profile::LobbyVideoAvatar> avatar_;
    Ref<profile::PopUpMenu> menu_ = make<profile::PopUpMenu>();
};

// Plays the stream while the row can be seen; what only passes while the list scrolls doesn't begin.
class LobbyWebCamItemRendererDataProvider final
    : public BaseItemRendererDataProvider<LobbyWebCamItemRenderer> {
    void initialize() override;
    bool isShown(const Text& other) const override { return other == item(); }
    void show() override;
    void clear() override;

    Maybe<video::StreamContract> contract() const;
    void openTable();
    void choose(const profile::PopUpMenuItem& button);

    Inject<EventDispatcher> bus;
    Inject<video::LobbyVideoService> cameras;
    Inject<player::UserService> users;
    Inject<popup::PopupManager> popups;
    Inject<game::PlayerMenu> menu;
    Inject<popup::Window<popup::TourneyInfoOpening>> tourney;
};

} // namespace poker::lobby
