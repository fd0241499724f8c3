#pragma once

#include "popup/Windows.h"
#include "profile/PopUpMenu.h"

namespace poker::player {
class UserApplicationModel;
class UserService;
} // namespace poker::player
namespace poker::profile {
class PlayerActions;
}

namespace poker::game {

// What can be done about a player in his seat: the ring of buttons round his avatar, and where they lead.
// What leads nowhere yet is left out.
class PlayerMenu final : public Object {
public:
    std::vector<profile::PopUpMenuItem> itemsFor(const player::UserBaseModel& player) const;
    void showProfile(const Ref<player::UserBaseModel>& player);
    // Throws an Error for an item of another menu.
    void choose(const profile::PopUpMenuItem& item, const Ref<player::UserBaseModel>& player,
                profile::PopUpMenu& menu);

    static void attach(profile::PopUpMenu& menu, const std::vector<profile::PopUpMenuItem>& items,
                       Control& avatar);

private:
    Inject<profile::PlayerActions> actions;
    Inject<player::UserService> users;
    Inject<player::UserApplicationModel> me;
    Inject<popup::Window<popup::ProfileOpening>, OPTIONAL> profiles;
};

} // namespace poker::game
