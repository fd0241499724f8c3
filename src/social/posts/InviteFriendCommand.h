#pragma once

#include "connection/messaging/RequestCommand.h"
#include "foundation/commands/SequenceMacro.h"
#include "mvc/InjectData.h"
#include "player/user/UserFriendsModel.h"
#include "social/WallPostEvent.h"

namespace poker::foundation {
class ApplicationProperties;
class ILocaleUtil;
} // namespace poker::foundation
namespace poker::player {
class PokerUserService;
}

namespace poker::social {

class SocialService;
class WallPostService;

// Only friends from the network can be asked to come, and only while they are away.
struct InviteFriendGuard : Object {
    bool approve() const;
    InjectData<WallPostEvent::INVITE_FRIEND> person;
    Inject<SocialService> social;
};

class InviteFriendCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void dispatchComplete(bool isSuccessful, const Any& data = {}) override;

private:
    InjectData<WallPostEvent::INVITE_FRIEND> person;
    Inject<ILogger> logger;
};

// One network lets the game's server ask, the other shows it on the friend's wall.
class WallPostInviteFriendCommand final : public connection::RequestCommand<> {
public:
    void executeInternal() override;

private:
    void onResult(const Json*) override { dispatchComplete(true); }

    Inject<player::UserFriendModel> person;
    Inject<SocialService> social;
    Inject<WallPostService> pictures;
    Inject<player::PokerUserService> users;
    Inject<foundation::ApplicationProperties> properties;
    Inject<foundation::ILocaleUtil> locale;
};

} // namespace poker::social
