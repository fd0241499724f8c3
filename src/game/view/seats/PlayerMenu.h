#pragma once

#include "popup/Windows.h"
#include "profile/PopUpMenu.h"

namespace poker::player {
class UserApplicationModel;
class UserService;
} // namespace poker::player
namespace poker::profile {
class GameAvatar;
class PlayerActions;
} // namespace poker::profile
namespace poker::video {
struct VideoClaim;
}

namespace poker::game {

// What can be done about a player in his seat: the ring of buttons round his avatar, and where they lead.
class PlayerMenu final : public Object {
public:
    static constexpr const char* CLAIM_VIDEO = "claimVideo";

    // Who can be seen live can be reported for it.
    std::vector<profile::PopUpMenuItem> itemsFor(const player::UserBaseModel& player, bool isVideo) const;
    void showProfile(const Ref<player::UserBaseModel>& player);
    // Throws an Error for an item of another menu.
    void choose(const profile::PopUpMenuItem& item, const Ref<player::UserBaseModel>& player,
                profile::PopUpMenu& menu);
    // With what his camera shows now; without a picture there is nothing to report.
    void claimVideo(const player::UserBaseModel& player, int tableId, const profile::GameAvatar& avatar);

    // Who is away shows nothing that could be reported.
    static void setAway(const profile::PopUpMenu& menu, bool isAway);
    static void attach(profile::PopUpMenu& menu, const std::vector<profile::PopUpMenuItem>& items,
                       Control& avatar);

private:
    Inject<profile::PlayerActions> actions;
    Inject<player::UserService> users;
    Inject<player::UserApplicationModel> me;
    Inject<popup::Window<popup::ProfileOpening>> profiles;
    Inject<popup::Window<video::VideoClaim>> claims;
};

} // namespace poker::game
