#pragma once

#include "connection/messaging/RequestCommand.h"
#include "player/user/records/UserProfileContract.h"

namespace poker::ads {
class AdsOfPlayer;
}
namespace poker::player {
class PokerUserService;
class UserApplicationModel;
class UserInfoService;
} // namespace poker::player
namespace poker::social {
class SocialService;
}

namespace poker::session {

// The player's own record, and the server's clock. What he may earn by advertising follows from it.
class GetMyUserInfoCommand final : public connection::RequestCommand<player::GetMyUserInfoContract> {
public:
    void execute() override;
    void executeInternal() override;

private:
    void onResult(const player::GetMyUserInfoContract* answer) override;
    Any failure() const override;

    Inject<player::PokerUserService> users;
    Inject<player::UserInfoService> info;
    Inject<social::SocialService> social;
    Inject<player::UserApplicationModel> user;
    Inject<ads::AdsOfPlayer> ads;
};

} // namespace poker::session
