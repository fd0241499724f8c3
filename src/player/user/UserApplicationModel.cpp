#include "player/user/UserApplicationModel.h"

#include "player/user/VIPService.h"

#include "connection/messaging/Decisions.h"
#include "connection/providers/PokerUserProvider.h"
#include "player/UserEvent.h"
#include "player/achievements/UserAchievements.h"
#include "player/collections/UserCollectionsModel.h"
#include "player/gifts/UserGiftsModel.h"
#include "player/user/UserFriendsModel.h"
#include "player/user/UserProfileModel.h"
#include "player/user/UserVIPModel.h"

namespace poker::player {

void UserApplicationModel::initialize() {
    UserBaseModel::initialize();
    friends_ = injector->create<UserFriendsModel>();
    constexpr int MOST_REFUSALS = 1;
    anonymity_ = make<connection::Decisions>(MOST_REFUSALS);
    anonymity_->refused.add(bind(this, [this] { profile().allowOpenProfile.set(isAnonymousAtServer_); }));
    videoBan.cancel();
}

void UserApplicationModel::destroy() {
    UserBaseModel::destroy();
    if (friends_) friends_->preDestroy();
    videoBan.cancel();
    isFirstGameSession = false;
}

void UserApplicationModel::empty() {
    logger->debug("empty");
    destroy();
    initialize();
}

Promise<bool> UserApplicationModel::getOnlineStatus(bool) {
    return foundation::fulfilled<bool>(true);
}

Promise<UserAvatarContract> UserApplicationModel::getAvatarModel(bool) {
    return profile().getAvatarModel(true);
}

void UserApplicationModel::setBasicModel(const UserBasicContract& record) {
    UserBasicContract own = record;
    own.nickName = profile().nickName;
    UserBaseModel::setBasicModel(own);
}

void UserApplicationModel::setAvatarModel(const UserAvatarContract& record) {
    UserAvatarContract own = record;
    own.nickName = profile().nickName;
    own.pokerLevel = profile().pokerLevel;
    own.anonymous = profile().allowOpenProfile;
    UserBaseModel::setAvatarModel(own);
}

void UserApplicationModel::setProfileModel(const UserProfileContract& record) {
    UserProfileContract own = record;
    if (anonymity_->isOpen(globalUserId())) own.anonymous = profile().allowOpenProfile;
    UserBaseModel::setProfileModel(own);
    isAnonymousAtServer_ = record.anonymous;
}

void UserApplicationModel::addSocialFriend(const Ref<UserFriendModel>& newFriend) {
    guarded(
        "addSocialFriend error: {0}, user: {1}", [&] { friends_->addSocialFriend(newFriend); },
        newFriend->globalUserId());
}
void UserApplicationModel::addPokerFriend(const Ref<UserFriendModel>& newFriend, bool confirmed) {
    guarded(
        "addPokerFriend error: {0}, user: {1}, confirmed: {2}",
        [&] { friends_->addPokerFriend(newFriend, confirmed); }, newFriend->globalUserId(), confirmed);
}
void UserApplicationModel::deleteFriend(const Ref<UserFriendModel>& oldFriend) {
    guarded(
        "deleteFriend error: {0}, user: {1}", [&] { friends_->deleteFriend(oldFriend); },
        oldFriend->globalUserId());
}

void UserApplicationModel::updateAchievementsProgress(const AchievementProgressContract& progress) {
    guarded(
        "achievement progress update, error: {0}, contract: {1}",
        [&] { achievements().changeProgress(progress.achieveType, progress.progress, progress.gain); },
        progress);
}
void UserApplicationModel::onCollectionItem(const CollectionItemPrizeContract& prize) {
    guarded(
        "add collection item error, globalUserId: {1}, error: {0}, contract: {2}",
        [&] { collections().addCollectionItem(prize); }, globalUserId(), prize);
}
void UserApplicationModel::setVipModel(const UserVIPContract& record) {
    guarded("set vip error: {0}: contract: {1}", [&] { vip().setVipModel(record); }, record);
}
void UserApplicationModel::updateVipModel(const UserVIPContract& record) {
    guarded("update vip error: {0}: contract: {1}", [&] { vip().setVipModel(record); }, record);
}

void UserApplicationModel::deleteGift(const Ref<UserGiftItemModel>& gift) {
    guarded("deleteGift error: {0}, giftModel: {1}", [&] { gifts().deleteGift(gift); }, gift->id);
}
void UserApplicationModel::exchangeCollection(const Ref<CollectionModel>& collection) {
    guarded(
        "exchange collection error: {0}, collectionModel: {1}",
        [&] { collections().exchangeCollection(collection); }, collection->id);
}

void UserApplicationModel::becomeVIP(int offerId, int currencyId) {
    eventDispatcher->raise(UserEvent::BECOME_VIP, VIPPurchase{offerId, currencyId});
}

void UserApplicationModel::changeNickName(const Text& newNickName) {
    if (newNickName != profile().nickName.get())
        eventDispatcher->raise(UserEvent::ON_USER_CHANGE_NICKNAME_REQUEST, NicknameChange{newNickName});
}
void UserApplicationModel::onCompleteChangeNickName(const Text& newNickName) {
    freeNickChange = false;
    profile().nickName.set(newNickName);
}

void UserApplicationModel::changeAnonymity(bool anonymous) {
    // The settings may close after the player has signed out.
    if (anonymous == profile().allowOpenProfile || globalUserId().empty()) return;
    profile().allowOpenProfile.set(anonymous);
    const auto onAccepted = bind(this, [this, anonymous] { isAnonymousAtServer_ = anonymous; });
    anonymity_->tell(globalUserId(),
                     [request = ask(&connection::PokerUserProvider::changeAnonymity, anonymous), onAccepted] {
                         return request().addResultHandler<Json>(onAccepted);
                     });
}
void UserApplicationModel::tellAgain() {
    anonymity_->tellAgain();
}

bool UserApplicationModel::isOpenedSocial(const UserBaseModel& user) const {
    return profile().openedUsers().contains(user.globalUserId());
}
void UserApplicationModel::addOpenedProfile(const UserBaseModel& user) {
    profile().addOpenedProfile(user);
}

} // namespace poker::player
