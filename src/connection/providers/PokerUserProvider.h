#pragma once

#include "connection/messaging/Provider.h"
#include "foundation/text/StringUtil.h"

namespace poker::connection {

// The player's account and the social side of the game.
class PokerUserProvider final : public Provider {
public:
    static constexpr const char* NAME = "PokerUserProvider";

    PokerUserProvider() : Provider(NAME, "poker_user_provider") {}

    // Own account.
    RequestBuilder getMyUserInfo(const Text& socialNetType, bool isMobile, const Text& mobileOS, int version,
                                 const Text& referSocialId = {}, const Text& email = {}) {
        Json::Object message{{"socialNetType", socialNetType},
                             {"isMobile", isMobile},
                             {"mobileOS", mobileOS},
                             {"email", email}};
        if (version > 0) message.emplace_back("version", version);
        if (foundation::StringUtil::isTextValid(referSocialId))
            message.emplace_back("referSocialId", referSocialId);
        return send("getMyUserInfo", std::move(message));
    }
    RequestBuilder getMobileVersion() { return send("getMobileVersion"); }
    RequestBuilder getAwardInfo() { return send("getAwardInfo"); }
    RequestBuilder updateToken(const Text& socialNetType, const Text& tokenMobile, const Text& mobileOS) {
        return send("updateToken", {{"socialNetType", socialNetType},
                                    {"isMobile", true},
                                    {"tokenMobile", tokenMobile},
                                    {"mobileOS", mobileOS}});
    }
    RequestBuilder getMissedNotifications() { return send("getMissedNotifications"); }
    RequestBuilder updateTutorialStep(int tutorialStep) {
        return send("updateTutorialStep", {{"tutorialStep", tutorialStep}});
    }
    RequestBuilder getServerTime() { return send("getServerTime"); }
    RequestBuilder getConfig() { return send("getConfig"); }
    RequestBuilder getTutorialGUIDs(unsigned count) { return send("getTutorialGUIDs", {{"count", count}}); }
    RequestBuilder getMobileAssetsConfig(const Text& subDirectory) {
        return send("getMobileAssetsConfig", {{"subDirectory", subDirectory}});
    }
    RequestBuilder getMobileAsset(const Text& subDirectory, const Text& filePath) {
        return send("getMobileAsset", {{"subDirectory", subDirectory}, {"filePath", filePath}});
    }
    RequestBuilder recordLog(const Text& globalUserId, const Text& log) {
        return send("recordLog", {{"globalUserId", globalUserId}, {"log", log}});
    }
    RequestBuilder updateUserResults(int results, const Text& locale) {
        return send("updateUserResults", {{"results", results}, {"locale", locale}});
    }

    // Profiles.
    RequestBuilder getUserProfile(const Text& globalUserId) {
        return send("getStrangeUserInfo", {{"strangeUserID", globalUserId}});
    }
    RequestBuilder getTopUserInfo(const Text& globalUserId) {
        return send("getTopUserInfo", {{"strangeUserID", globalUserId}});
    }
    RequestBuilder getUserStatistics() { return send("getUserStatistics"); }
    RequestBuilder getUserAvatar(const Text& globalUserId) {
        return send("getUserAvatar", {{"strangeUserID", globalUserId}, {"isSecure", true}});
    }
    RequestBuilder getUsersAvatarList(const Text& globalUserIds) {
        return send("getUsersAvatarList", {{"globalUserIds", globalUserIds}});
    }
    RequestBuilder unlockUserSocial(const Text& globalUserId) {
        return send("openUserProfile", {{"strangeUserID", globalUserId}});
    }
    RequestBuilder updateSocialProfile(const Json& user) {
        return send("updateSocialProfile", {{"user", user}});
    }
    RequestBuilder changeNickname(const Text& newNickName) {
        return send("changeNickname", {{"nickName", newNickName}});
    }
    RequestBuilder changeAnonymity(bool anonymous) {
        return send("changeAnonymity", {{"anonymous", anonymous}});
    }
    RequestBuilder getLevelsConfig() { return send("getLevelsConfig"); }
    RequestBuilder getTop(int topId) { return send("getTop", {{"topId", topId}}); }

    // Social network.
    RequestBuilder joinSocialGroup() { return send("joinSocialGroup"); }
    RequestBuilder sendFriendInvitation(int version, const Text& userId, const Text& message) {
        return send("sendFriendInvitation", {{"version", version}, {"userId", userId}, {"message", message}});
    }
    RequestBuilder saveInvitedSocialFriend(const Text& globalUserId, const Text& socialNetType) {
        return send("saveInvitedSocialFriend",
                    {{"invitedFriendSocialId", globalUserId}, {"socialNetType", socialNetType}});
    }
    RequestBuilder obtainWallPostAward(const Text& type) {
        return send("obtainWallPostAward", {{"type", type}});
    }
    RequestBuilder getWallPostConfig() { return send("getWallPostConfig"); }
    RequestBuilder awardUserForReview(const Text& globalUserId) {
        return send("awardUserForReview", {{"globalUserId", globalUserId}});
    }

    // Friends.
    RequestBuilder updateSocialFriends(const std::vector<Text>& friendsSocialIds) {
        return send("updateSocialFriends", {{"friendsSocialIds", friendsSocialIds}});
    }
    RequestBuilder getSocialFriendsGlobalIds() { return send("getSocialFriendsGlobalIds"); }
    RequestBuilder getPokerFriendsGlobalIds() { return send("getPokerFriendsGlobalIds"); }
    RequestBuilder askForFriendship(const Text& globalUserId) {
        return send("askForFriendship", {{"strangeUserID", globalUserId}});
    }
    RequestBuilder acceptFriendship(const Text& globalUserId) {
        return send("acceptFriendship", {{"strangeUserID", globalUserId}});
    }
    RequestBuilder declineFriendship(const Text& globalUserId) {
        return send("declineFriendship", {{"strangeUserID", globalUserId}});
    }
    RequestBuilder cancelFriendship(const Text& globalUserId) {
        return send("cancelFriendship", {{"strangeUserID", globalUserId}});
    }

    // Gifts.
    RequestBuilder getPresentsConfig() { return send("getPresentsConfig"); }
    RequestBuilder getUserPresents(const Text& globalUserId) {
        return send("getUserPresents", {{"targetUserId", globalUserId}});
    }
    RequestBuilder sendPresent(const Text& targetUserId, int giftId, const Text& message,
                               int visibilityType) {
        return send("sendPresent", {{"targetUserId", targetUserId},
                                    {"presentId", giftId},
                                    {"description", message},
                                    {"visibilityType", visibilityType}});
    }
    RequestBuilder sendSeveralPresent(int tableId, int presentId, const Text& description,
                                      double visibilityType) {
        return send("sendSeveralPresent", {{"gameTableId", tableId},
                                           {"presentId", presentId},
                                           {"description", description},
                                           {"visibilityType", visibilityType}});
    }
    RequestBuilder deletePresent(const std::vector<int>& giftIds) {
        return send("deletePresent", {{"userPresentIds", giftIds}});
    }

    // Collections and achievements.
    RequestBuilder getCollectionsConfig() { return send("getCollectionsConfig"); }
    RequestBuilder getUserCollections(const Text& targetUserId) {
        return send("getUserCollections", {{"targetUserId", targetUserId}});
    }
    RequestBuilder exchangeCollectionToCurrency(int collectionId) {
        return send("exchangeCollectionToCurrency", {{"collectionId", collectionId}});
    }
    RequestBuilder getAchievementsConfig() { return send("getAchievementsConfig"); }
    RequestBuilder getUserAchievements(const Text& globalUserId) {
        return send("getUserAchievements", {{"targetUserId", globalUserId}});
    }

    // Respects.
    RequestBuilder getRespectStarConfig() { return send("getRespectStarConfig"); }
    RequestBuilder getUserRespects(const Text& globalUserId, const Text& targetUserId) {
        return send("getUserRespects", {{"globalUserId", globalUserId}, {"targetUserId", targetUserId}});
    }
    RequestBuilder getAvailableRespects(const Text& globalUserId) {
        return send("getAvailableRespects", {{"globalUserId", globalUserId}});
    }
    RequestBuilder sendRespect(const Text& globalUserId, const Text& receiverId) {
        return send("sendRespect", {{"globalUserId", globalUserId}, {"receiverId", receiverId}});
    }
    RequestBuilder buyRespects(int amount, const Text& globalUserId) {
        return send("buyRespects", {{"amount", amount}, {"globalUserId", globalUserId}});
    }

    // Currencies and VIP.
    RequestBuilder getUserCurrencies(const Text& globalUserId) {
        return send("getUserCurrencies", {{"targetUserId", globalUserId}});
    }
    RequestBuilder exchangeCurrency(double coinsAmount, unsigned requestedCurrencyId) {
        return send("exchangeCurrency", {{"amount", coinsAmount}, {"currencyId", requestedCurrencyId}});
    }
    RequestBuilder sendUserCurrency(const Text& userId, int currencyId) {
        return send("sendUserCurrency", {{"targetUserId", userId}, {"currencyId", currencyId}});
    }
    RequestBuilder getVIPOffersList() { return send("getVIPOffersList"); }
    RequestBuilder becomeVIP(int offerId, unsigned currencyId) {
        return send("becomeVIP", {{"offerId", offerId}, {"currencyId", currencyId}});
    }

    // Bonuses and the wheel of fortune.
    RequestBuilder getBonusConfig(const Text& name) { return send("getBonusConfig", {{"bonusName", name}}); }
    RequestBuilder collectBonus(const Text& name) { return send("collectBonus", {{"bonusName", name}}); }
    RequestBuilder getWheelOfFortunePrizes(const Text& type) {
        return send("getWheelOfFortunePrizes", {{"type", type}});
    }
    RequestBuilder wheelSpin(const Text& type) { return send("wheelSpin", {{"type", type}}); }

    // Warnings and notifications.
    RequestBuilder sendUserWarning(const Text& globalUserId) {
        return send("sendUserWarning", {{"targetUserId", globalUserId}});
    }
    RequestBuilder sendUserNoFaceWarning(const Text& globalUserId) {
        return send("sendUserNoFaceWarning", {{"targetUserId", globalUserId}});
    }
    RequestBuilder deleteNotification(int notificationId) {
        return send("deleteNotification", {{"id", notificationId}});
    }

    // What the server tells unasked.
    ListenerBuilder acceptGiftListener() { return getListener(ACCEPT_GIFT); }
    ListenerBuilder currencyUpdateListener() { return getListener(CURRENCY_UPDATE); }
    ListenerBuilder userBannedListener() { return getListener(USER_BANNED); }
    ListenerBuilder getCollectionItemListener() { return getListener(GET_COLLECTION_ITEM); }
    ListenerBuilder comingFriendListener() { return getListener(COMING_FRIEND); }
    ListenerBuilder invitingFriendListener() { return getListener(INVITING_FRIEND); }
    ListenerBuilder canceledFriendListener() { return getListener(CANCELED_FRIEND); }
    ListenerBuilder ourSocialProfileUnlockedListener() { return getListener(OUR_SOCIAL_PROFILE_UNLOCKED); }
    ListenerBuilder friendsInstallAppListener() { return getListener(FRIENDS_INSTALL_APP); }
    ListenerBuilder achievementProgressListener() { return getListener(ACHIEVEMENT_PROGRESS); }
    ListenerBuilder levelProgressListener() { return getListener(LEVEL_PROGRESS); }
    ListenerBuilder friendOnlineChangeListener() { return getListener(UPDATE_ONLINE_FRIENDS); }
    ListenerBuilder VIPModelUpdateListener() { return getListener(VIP_MODEL_UPDATE); }
    ListenerBuilder onNotificationBonusListener() { return getListener(NOTIFICATION_BONUS); }
    ListenerBuilder friendBoardChangeListener() { return getListener(UPDATE_BOARD_CHANGE_FRIENDS); }
    ListenerBuilder availableRespectsUpdateListener() { return getListener(RESPECTS_UPDATE); }
    ListenerBuilder respectsUpdateListener() { return getListener(RESPECTS_RECEIVE); }
    ListenerBuilder notificationVIPBonusListener() { return getListener(NOTIFICATION_VIP_BONUS); }
    ListenerBuilder getCollectionFullListener() { return getListener(ALL_COLLECTION_ITEMS_GATHERED); }
    ListenerBuilder sngUserFinishTourneyListener() { return getListener(USER_FINISH_TOURNAMENT); }
    ListenerBuilder invalidSessionListener() { return getListener(INVALID_SESSION); }
    ListenerBuilder onlineUsersListener() { return getListener(GAME_UPDATE); }
    ListenerBuilder technicalWorksListener() { return getListener(TECHNICAL_WORK); }
    ListenerBuilder topPlaceReceivedListener() { return getListener(TOP_PLACE_RECEIVED); }
    ListenerBuilder sngKnockoutPlayerByUsListener() { return getListener(KNOCKOUT_USER); }
    ListenerBuilder sngRegistrationUpdateStatusListener() {
        return getListener(SNG_REGISTRATION_UPDATE_STATUS);
    }
    ListenerBuilder sngRegistrationUpdateUsersListener() {
        return getListener(SNG_REGISTRATION_UPDATE_USERS);
    }
    ListenerBuilder warningVideoBanUserListener() { return getListener(USER_WARNING_VIDEO_BAN); }
    ListenerBuilder newPrivateMessageListener() { return getListener(NEW_PRIVATE_MESSAGE); }
    ListenerBuilder mobileInstallAward() { return getListener(MOBILE_INSTALL_AWARD); }
    ListenerBuilder lobbyTablesListener() { return getListener(LOBBY_TABLES); }
    ListenerBuilder slotProgressListener() { return getListener(SLOT_PROGRESS); }
    ListenerBuilder offerWallAwardListener() { return getListener(OFFERWALL_AWARD); }
    ListenerBuilder warningNoFaceVideoListener() { return getListener(NO_FACE_VIDEO); }

    TopicBuilder subscribeRoomUpdate() { return subscribe("rooms"); }
    TopicBuilder subscribeLobbyTables() { return subscribe("LobbyTables"); }
    TopicBuilder unSubscribeLobbyTables() { return unSubscribe("LobbyTables"); }

private:
    // What the server calls its pushes.
    enum Push {
        ACCEPT_GIFT = 1,
        CURRENCY_UPDATE = 2,
        USER_BANNED = 3,
        GET_COLLECTION_ITEM = 6,
        COMING_FRIEND = 7,
        INVITING_FRIEND = 8,
        CANCELED_FRIEND = 9,
        OUR_SOCIAL_PROFILE_UNLOCKED = 11,
        FRIENDS_INSTALL_APP = 12,
        ACHIEVEMENT_PROGRESS = 14,
        LEVEL_PROGRESS = 15,
        UPDATE_ONLINE_FRIENDS = 17,
        VIP_MODEL_UPDATE = 18,
        NOTIFICATION_BONUS = 19,
        UPDATE_BOARD_CHANGE_FRIENDS = 20,
        RESPECTS_UPDATE = 21,
        RESPECTS_RECEIVE = 22,
        NOTIFICATION_VIP_BONUS = 23,
        ALL_COLLECTION_ITEMS_GATHERED = 26,
        USER_FINISH_TOURNAMENT = 28,
        INVALID_SESSION = 29,
        GAME_UPDATE = 30,
        TECHNICAL_WORK = 31,
        TOP_PLACE_RECEIVED = 32,
        KNOCKOUT_USER = 33,
        SNG_REGISTRATION_UPDATE_STATUS = 34,
        SNG_REGISTRATION_UPDATE_USERS = 35,
        USER_WARNING_VIDEO_BAN = 36,
        NEW_PRIVATE_MESSAGE = 37,
        MOBILE_INSTALL_AWARD = 38,
        LOBBY_TABLES = 39,
        SLOT_PROGRESS = 40,
        OFFERWALL_AWARD = 41,
        NO_FACE_VIDEO = 42
    };
};

} // namespace poker::connection
