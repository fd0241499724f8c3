#pragma once

#include "popup/MultiViewMediator.h"
#include "popup/Windows.h"

namespace poker::player {
class UserService;
}

namespace poker::profile {

// All that there is to see of a player, page by page. The signed-in player's own window has more of them.
class PopupUserProfile final : public popup::PopupMultiView<popup::ProfileOpening> {
public:
    PopupUserProfile();
    popup::ProfileOpening data;

    void addOwnTabs();
    void removeOwnTabs();
};

class PopupUserProfileMediator final : public popup::MultiViewMediator<PopupUserProfile> {
public:
    void initialize() override;

private:
    popup::ProfileOpening pageData() override { return {.user = view->data.user}; }

    Inject<player::UserService> users;
};

} // namespace poker::profile
