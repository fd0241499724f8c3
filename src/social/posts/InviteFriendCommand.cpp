/*
 * Invites a friend who is away: a guard decides whether it may be done, then a sequence loads the
 * friend's data if his network id is missing and sends the invitation. The isInvited mark ties
 * them together, as the guard refuses a friend who has it. Facebook's invitation goes through the
 * game's server, the others through a post on the friend's wall.
 */
#include "social/posts/InviteFriendCommand.h"

#include "foundation/locale/ILocaleUtil.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "player/friends/FriendsLoading.h"
#include "player/user/PokerUserService.h"
#include "player/user/UserProfileModel.h"
#include "social/SocialService.h"
#include "social/WallPostService.h"

namespace poker::social {

bool InviteFriendGuard::approve() const {
    return social->takesInvites() && person->isSocial && !person->isOnline() && !person->isInvited;
}

void InviteFriendCommand::prepare() {
    logger->debug("execute: {0}", person->globalUserId());
    setAtomic(false);
    // Set before the steps are added, so the guard turns down a second invitation while this one
    // is under way.
    person->isInvited.set(true);
    // The invitation is addressed by the social id, so the step that loads it has to come first.
    if (person->userModel()->profile().socialId().empty())
        add<player::GetFriendUserInfoCommand>().withPayloads(*person);
    add<WallPostInviteFriendCommand>().withPayloads(*person);
}

void InviteFriendCommand::dispatchComplete(bool isSuccessful, const Any& data) {
    // The mark is taken back before the end is reported, so that whoever hears of the failure
    // finds the friend free to be invited again.
    if (!isSuccessful) person->isInvited.set(false);
    SequenceMacro::dispatchComplete(isSuccessful, data);
}

void WallPostInviteFriendCommand::executeInternal() {
    const Text socialId = person->userModel()->profile().socialId();
    const Text message = locale->getPhrase("social.callFriend");
    // Nothing is completed here: the server's answer comes to onResult(), which does that.
    if (social->socialNetType() == "FB")
        return users->sendFriendInvitation(responder(), foundation::EnvironmentUtil::gameVersionCode(),
                                           socialId, message);
    WallPostBuilder& post = social->wallPostBuilder();
    post.setOwnerId(socialId)
        .setMessage(message)
        .setTags(properties->getProperty("socialTags").text())
        .addAttachment({Attachment::TYPE_PHOTO, pictures->getWallPostByItemType("callFriend").url});
    social->wallPostInviteFriend(*post.build());
    person->isInvited.set(false); // the network's page asks the player, who may think better of it
    dispatchComplete(true);
}

} // namespace poker::social
