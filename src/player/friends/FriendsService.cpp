#include "player/friends/FriendsService.h"

#include "connection/providers/PokerUserProvider.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "notifications/NotificationService.h"
#include "player/friends/FriendNotifications.h"
#include "player/friends/FriendshipCommands.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserService.h"
#include "table/GameRoomService.h"

namespace poker::player {

void FriendsService::initialize() {
    decisions_->refused.add(bind(this, &FriendsService::onRefused));
}

void FriendsService::subscribeOn() {
    provider->comingFriendListener()
        .addResultHandler(bind(this, &FriendsService::onAsked))
        .fromCache(true)
        .execute();
    provider->invitingFriendListener()
        .addResultHandler(bind(this, &FriendsService::onAccepted))
        .fromCache(true)
        .execute();
    provider->canceledFriendListener()
        .addResultHandler(bind(this, &FriendsService::onEnded))
        .fromCache(true)
        .execute();
    // Also what has changed since the list was asked for.
    provider->friendOnlineChangeListener()
        .addResultHandler(bind(this, &FriendsService::onOnlineChange))
        .fromCache(true)
        .execute();
    provider->friendBoardChangeListener()
        .addResultHandler(bind(this, &FriendsService::onTableChange))
        .fromCache(true)
        .execute();
}

void FriendsService::askForFriendship(const Text& globalUserId) {
    if (user->friends().isUserFriend(globalUserId))
        return logger->error("friend already ask for friend ship, {0}", globalUserId);
    const bool hasAsked = removeRequestOf(globalUserId);
    const auto person = users->getOrCreateUserFriendModel(globalUserId);
    if (!person)
        return logger->error("cannot create user friend model (askForFriendship), globalUserId {0}",
                             globalUserId);
    if (hasAsked) {
        directCommandMap->run<AcceptFriendshipCommand>(person);
    } else {
        user->addPokerFriend(person, false);
        decisions_->tell(globalUserId,
                         [this, globalUserId] { return provider->askForFriendship(globalUserId); });
    }
}

void FriendsService::acceptFriendship(const Ref<UserFriendModel>& asking) {
    const Text id = asking->globalUserId();
    if (!user->friends().isUserFriend(id)) user->addPokerFriend(asking, true);
    decisions_->tell(id, [this, id] { return provider->acceptFriendship(id); });
}

void FriendsService::declineFriendship(const Text& globalUserId) {
    if (!UserService::isGlobalUserIdValid(globalUserId))
        return logger->error("decline, invalid global user id: {0}", globalUserId);
    decisions_->tell(globalUserId,
                     [this, globalUserId] { return provider->declineFriendship(globalUserId); });
}

void FriendsService::cancelFriendship(const Text& globalUserId) {
    const auto person = user->friends().getFriendByGlobalUserId(globalUserId);
    if (!person) return;
    user->deleteFriend(person);
    decisions_->tell(globalUserId, [this, globalUserId] { return provider->cancelFriendship(globalUserId); });
}

void FriendsService::onRefused(const Text& globalUserId) {
    if (const auto person = user->friends().getFriendByGlobalUserId(globalUserId)) user->deleteFriend(person);
    // A load that runs already may have skipped this person.
    user->friends().getAllFriends().then(bind(this, [this] { user->friends().getAllFriends(false); }));
}

bool FriendsService::removeRequestOf(const Text& globalUserId) {
    if (const auto arriving = arriving_.extract(globalUserId)) {
        arriving.mapped()->cancel();
        return true;
    }
    const auto notice = notifications->getNotification<NotificationAskOurFriendship>(globalUserId);
    if (notice) notifications->removeNotification(notice);
    return static_cast<bool>(notice);
}

void FriendsService::onAsked(const UserAvatarContract* sender) {
    const Text id = sender ? sender->globalUserId : Text();
    // After a reconnect the server tells of him once more, even if the player has just declined.
    if (user->friends().isUserFriend(id) || isDecided(id) || arriving_.contains(id) ||
        notifications->getNotification<NotificationAskOurFriendship>(id))
        return;
    const auto asking = users->getOrCreateUserFriendModel(id);
    if (!asking)
        return logger->error("cannot create user friend model (onAskOurFriendshipHandler), contract {0}",
                             sender ? Any(*sender) : Any());
    const auto notice = directCommandMap->run<AskOurFriendshipCommand>(asking);
    arriving_[id] = notice;
    notice->registerCompleteCallback(bind(this, [this, id] { arriving_.erase(id); }));
}

void FriendsService::onAccepted(const UserBasicContract* person) {
    if (person && decisions_->isWaiting(person->globalUserId)) return;
    const auto accepting =
        person ? user->friends().getFriendByGlobalUserId(person->globalUserId) : Ref<UserFriendModel>();
    if (!accepting)
        return logger->warn("user friend not found (on inviting friend): contract {0}",
                            person ? Any(*person) : Any());
    decisions_->drop(person->globalUserId);
    accepting->confirmed.set(true);
    directCommandMap->run<InvitingFriendshipCommand>(accepting);
}

void FriendsService::onEnded(const UserBasicContract* person) {
    if (!person || decisions_->isWaiting(person->globalUserId)) return;
    if (const auto ended = user->friends().getFriendByGlobalUserId(person->globalUserId)) {
        decisions_->drop(person->globalUserId);
        user->deleteFriend(ended);
    }
    removeRequestOf(person->globalUserId);
}

void FriendsService::onOnlineChange(const UserOnlineChangeContract* change) {
    if (!change) return logger->error("friend online change invalid contract: {0}", Any());
    if (const auto person = user->friends().getFriendByGlobalUserId(change->globalUserId)) {
        person->setOnline(change->isOnline);
    } else {
        logger->warn("user friend not found (change online): {0}", *change);
    }
}

// The rooms mark tables where friends sit.
void FriendsService::onTableChange(const UserTableModel* table) {
    if (!table) return logger->error("friend board change invalid contract: {0}", Any());
    const UserFriendsModel& friends = user->friends();
    const auto person = friends.getFriendByGlobalUserId(table->globalUserId);
    if (!person) return logger->warn("user friend not found (change table): {0}", *table);
    if (!person->isSittingOnTable()) {
        if (foundation::EnvironmentUtil::isPoker3() && !table->isVideo) return;
        person->changeTable(*table);
        return rooms->setFriendSittingOnTable(table->tableId, true);
    }
    const int left = person->table()->tableId;
    person->changeTable(*table);
    if (table->tableId != left) rooms->setFriendSittingOnTable(left, friends.isSittingFriendAtTable(left));
    if (person->isSittingOnTable()) rooms->setFriendSittingOnTable(table->tableId, true);
}

} // namespace poker::player
