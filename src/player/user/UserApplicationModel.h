#pragma once

#include "player/user/BanVideoModel.h"
#include "player/user/ISignedInUser.h"
#include "player/user/UserBaseModel.h"

namespace poker::connection {
class Decisions;
}

namespace poker::player {

struct AchievementProgressContract;
struct CollectionItemPrizeContract;
class UserFriendModel;
class UserFriendsModel;
struct UserVIPContract;

struct NicknameChange {
    Text newNickName;
};

// The signed-in player. One for the whole run, emptied for the next player.
class UserApplicationModel final : public UserBaseModel, public ISignedInUser {
public:
    static constexpr unsigned MAX_NICKNAME_LENGTH = 20;
    static constexpr unsigned MIN_NICKNAME_LENGTH = 4;

    void initialize() override;
    void destroy() override;
    // At a logout: as if nobody had ever signed in.
    void empty();

    // As the lower layers know him.
    Text globalUserId() const override { return UserBaseModel::globalUserId(); }
    void setGlobalUserId(const Text& id) override { UserBaseModel::setGlobalUserId(id); }
    Text nickName() const override { return UserBaseModel::nickName(); }

    bool isSignedIn() const override { return true; }
    bool isOnline() const override { return true; }
    void setOnline(bool) override {}
    Promise<bool> getOnlineStatus(bool fromCache = true) override;
    // VIP follows the server's VIP records, the level its own push, name and anonymity the player's choice:
    // not what chats and lists say.
    Promise<UserAvatarContract> getAvatarModel(bool fromCache = true) override;
    void setBasicModel(const UserBasicContract& record) override;
    void setAvatarModel(const UserAvatarContract& record) override;
    void setProfileModel(const UserProfileContract& record) override;
    [[noreturn]] void unlockSocial() override { throw Error("Unlock my user model!!!"); }

    UserFriendsModel& friends() const { return *friends_; }
    void addSocialFriend(const Ref<UserFriendModel>& newFriend);
    void addPokerFriend(const Ref<UserFriendModel>& newFriend, bool confirmed);
    void deleteFriend(const Ref<UserFriendModel>& oldFriend);

    // What the server tells of the player's progress; nonsense is logged.
    void updateAchievementsProgress(const AchievementProgressContract& progress);
    void onCollectionItem(const CollectionItemPrizeContract& prize);
    void setVipModel(const UserVIPContract& record);
    void updateVipModel(const UserVIPContract& record);

    Promise<AchievementsBundles> loadAchievementsAnew() { return loadAchievements(false); }

    void deleteGift(const Ref<UserGiftItemModel>& gift);
    void exchangeCollection(const Ref<CollectionModel>& collection);
    void becomeVIP(int offerId, int currencyId);
    void changeNickName(const Text& newNickName);
    void onCompleteChangeNickName(const Text& newNickName);
    // Shows at once. If the server refuses, what it has confirmed last counts.
    void changeAnonymity(bool anonymous);
    // Over a new connection, what the server hasn't answered.
    void tellAgain();
    bool isOpenedSocial(const UserBaseModel& user) const;
    void addOpenedProfile(const UserBaseModel& user);

    BanVideoModel videoBan;
    bool isFirstGameSession = false; // the account is as old as this run
    bool freeNickChange = false;

private:
    Ref<UserFriendsModel> friends_;
    Ref<connection::Decisions> anonymity_; // his choice, until the server has answered
    bool isAnonymousAtServer_ = false;
};

} // namespace poker::player
