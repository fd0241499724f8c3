#include <gtest/gtest.h>

#include "connection/providers/AuthProvider.h"
#include "connection/providers/BillingProvider.h"
#include "connection/providers/ChatProvider.h"
#include "connection/providers/GameProvider.h"
#include "connection/providers/MediaProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "connection/providers/UserProvider.h"
#include "support/TestLoop.h"

using namespace poker;
using namespace poker::connection;

namespace {

// Notes in one line what goes out.
struct NotingClient : Object, IProviderClient {
    void send(const Ref<Request>& request) override {
        Json headers = request->headers().getHeaders();
        const std::string method = headers["method_name"].text();
        headers.remove("method_name");
        headers.remove("correlation_id");
        note =
            request->destination() + " " + method + " " + toJson(request->message()) + " " + toJson(headers);
    }
    void subscribe(const Ref<TopicOperation>& topic) override { note = "subscribe " + topic->destination(); }
    void unSubscribe(const Ref<TopicOperation>& topic) override {
        note = "unsubscribe " + topic->destination();
    }
    void close() override {}
    bool isConnected() const override { return true; }
    SendHeaders sendHeaders() const override {
        SendHeaders headers;
        headers.setMessageType(SendHeaders::MSG_TYPE_REQUEST);
        return headers;
    }

    std::string note;
};

struct RequestRow {
    RequestBuilder call;
    std::string method;
    std::string body = "{}";
    std::string headers = R"({"message_type_prop":2})";
};
struct ListenerRow {
    ListenerBuilder call;
    std::string id;
};
struct TopicRow {
    TopicBuilder call;
    std::string change;
};

// What the server understands. Sample arguments tell their places: the first is "a", 1 or 1.5, the second
// "b", 2 or 2.5.
struct WireTable : testing::Test {
    template <class T>
    Ref<T> connected(std::string destination) {
        routingKey = std::move(destination);
        const auto provider = make<T>();
        provider->clientFactory = [this] { return client; };
        return provider;
    }
    void expectRequests(std::vector<RequestRow> rows) {
        for (auto& [call, method, body, headers] : rows) {
            call.execute();
            EXPECT_EQ(client->note, routingKey + " " + method + " " + body + " " + headers);
        }
    }
    static void expectListeners(std::vector<ListenerRow> rows) {
        for (auto& [call, id] : rows)
            EXPECT_EQ(call.execute()->correlationID(), id);
    }
    void expectTopics(std::vector<TopicRow> rows) {
        for (auto& [call, change] : rows) {
            call.execute();
            EXPECT_EQ(client->note, change);
        }
    }

    std::string routingKey;
    const Json record = Json::object({{"id", 1}});
    TestLoop loop;
    Ref<NotingClient> client = make<NotingClient>();
};

TEST_F(WireTable, AuthProvider) {
    const auto auth = connected<AuthProvider>("auth_provider");
    expectRequests({
        {auth->authUser(record), "authUser", R"({"id":1})"},
        {auth->registerSession("a", "b"), "register", "{}",
         R"({"message_type_prop":1,"global_user_id_prop":"a","request_key":"b"})"},
        {auth->registerSession("a", {}), "register", "{}",
         R"({"message_type_prop":1,"global_user_id_prop":"a","request_key":null})"},
        {auth->keepAlive("a"), "keepAlive", "{}", R"({"message_type_prop":4,"global_user_id_prop":"a"})"},
        {auth->logout(), "logout"},
        {auth->isUserOnline("a"), "isUserOnline", R"({"friendGlobalId":"a"})"},
        {auth->getUsersOnlineList("a"), "getUsersOnlineList", R"({"globalUserIds":"a"})"},
    });
}

TEST_F(WireTable, BillingProvider) {
    const auto billing = connected<BillingProvider>("billing_provider");
    expectRequests({
        {billing->getProductsConfig("a"), "getAllGoods", R"({"socialNetType":"a"})"},
        {billing->getSaleProductsConfig("a"), "getSaleGoodsNew", R"({"socialNetType":"a"})"},
        {billing->getOldSaleProductsConfig("a"), "getSaleGoods", R"({"socialNetType":"a"})"},
        {billing->getCurrentActions(), "getCurrentAction"},
        {billing->verifyGooglePayment("a", "b", "c", "d"), "verifyGooglePayment",
         R"({"packageName":"a","productId":"b","token":"c","orderId":"d"})"},
        {billing->verifyIosPayment("a"), "verifyIosPayment", R"({"receipt":"a"})"},
        {billing->verifyAmazonPayment("a", "b"), "verifyAmazonPayment", R"({"receiptId":"a","userId":"b"})"},
        {billing->verifySamsungPayment("a"), "verifySamsungPayment", R"({"purchaseID":"a"})"},
        {billing->verifyPayment("a"), "verifyPayment", R"({"signedRequest":"a"})"},
    });
    expectListeners({
        {billing->currencyObtainListener(), "listener.1"},
    });
}

TEST_F(WireTable, ChatProvider) {
    const auto chat = connected<ChatProvider>("chat_provider");
    expectRequests({
        {chat->getRoomLastMessages(1, 2), "getRoomLastMessages", R"({"roomId":1,"lastMessageId":2})"},
        {chat->getRoomLastMessages(1), "getRoomLastMessages", R"({"roomId":1,"lastMessageId":0})"},
        {chat->getBoardLastMessages(1, 2.5), "getBoardLastMessages", R"({"boardId":1,"lastMessageId":2.5})"},
        {chat->getBoardLastMessages(1), "getBoardLastMessages", R"({"boardId":1,"lastMessageId":0})"},
        {chat->sendBoardMessage("a", "b", 3), "sendBoardMessage",
         R"({"receiverGlobalId":"b","message":"a","boardId":3})"},
        {chat->sendBoardMessage("a", {}, 3), "sendBoardMessage",
         R"({"receiverGlobalId":null,"message":"a","boardId":3})"},
        {chat->leaveBoard(1), "leaveBoard", R"({"boardId":1})"},
        {chat->getBoardUsers(1), "getBoardUsers", R"({"boardId":1})"},
        {chat->sendPrivateMessage("a", "b"), "sendPrivateMessage",
         R"({"message":"a","receiverGlobalId":"b"})"},
        {chat->getPrivateUsers(), "getPrivateUsers"},
        {chat->getPrivateMessageHistory("a"), "getPrivateMessageHistory", R"({"receiverGlobalId":"a"})"},
        {chat->getChatUser(), "getChatUser"},
        {chat->getUserBlackList(), "getUserBlackList"},
        {chat->addUserToBlackList("a"), "addUserToBlackList", R"({"targetUserId":"a"})"},
        {chat->removeUserFromBlackList("a"), "removeUserFromBlackList", R"({"targetUserId":"a"})"},
        {chat->claimMessage("a", "b"), "claimMessage", R"({"messageId":"a","reason":"b"})"},
        {chat->getBanReasons(), "getBanReasons"},
        {chat->getIdsBanReasons(), "getIdsBanReasons"},
        {chat->sendChatProviderMessage(record, "b"), "b", R"({"id":1})"},
        {chat->sendChatProviderMessage({}, "b"), "b"},
    });
    expectListeners({
        {chat->userRoomActivityListener(), "listener.5"},
        {chat->newBoardMessageListener(1), "listener.2.chat_board_1"},
        {chat->deleteBoardMessageListener(), "listener.9"},
        {chat->userBoardActivityListener(), "listener.6"},
        {chat->deletePrivateMessageListener(), "listener.14"},
        {chat->userPrivateActivityListener(), "listener.16"},
        {chat->chatViolationsUserListener(), "listener.3"},
        {chat->userUnbannedListener(), "listener.4"},
        {chat->addProviderListener(1), "listener.1"},
    });
    expectTopics({
        {chat->subscribeMainChat(), "subscribe chat_room_1000"},
        {chat->subscribeToBoard(1), "subscribe chat_board_1"},
        {chat->unSubscribeFromBoard(1), "unsubscribe chat_board_1"},
        {chat->subscribePrivateTopic(), "subscribe chat_private"},
        {chat->unSubscribePrivateTopic(), "unsubscribe chat_private"},
        {chat->subscribeToDestination("a"), "subscribe a"},
        {chat->unSubscribeFromDestination("a"), "unsubscribe a"},
    });
}

TEST_F(WireTable, GameProvider) {
    const auto game = connected<GameProvider>("game_provider");
    expectRequests({
        {game->getTableBlinds(), "getTableBlindes"},
        {game->getTourneyBlinds(1), "getTourneyBlindes", R"({"gameTableId":1})"},
        {game->getTableTypes(), "getTableTypes"},
        {game->getTables("a", "b", "c", 4), "getTables",
         R"({"pokerType":"a","gameType":"b","roomType":"c","tableCount":4})"},
        {game->getTables("a", "b", "c"), "getTables",
         R"({"pokerType":"a","gameType":"b","roomType":"c","tableCount":0})"},
        {game->getTablesByVideo("a", "b", "c", true, 5), "getTablesByVideo",
         R"({"pokerType":"a","gameType":"b","roomType":"c","isVideo":true,"tableCount":5})"},
        {game->getTablesByVideo({}, {}, {}, false), "getTablesByVideo",
         R"({"pokerType":null,"gameType":null,"roomType":null,"isVideo":false,"tableCount":0})"},
        {game->getBudgetTables("a", "b", true, false, 5.5, 6), "getBudgetTables",
         R"({"pokerType":"a","gameType":"b","isVideo":true,"notVideo":false,"amount":5.5,"tableCount":6})"},
        {game->getTableByTableId(1), "getTableByTableId", R"({"gameTableId":1})"},
        {game->getTableByGUID("a"), "getTableByGUID", R"({"guid":"a"})"},
        {game->getTablesByListGUID("a"), "getTablesByListGUID", R"({"globalUserIds":"a"})"},
        {game->getTableByCriteria("a", 2, 3.5), "getTableByCriteria",
         R"({"pokerType":"a","tableType":2,"amount":3.5})"},
        {game->getTablesByCriteria("a", "b", true, false, false, true, false, true, 9.5),
         "getTablesByCriteria",
         R"({"pokerType":"a","gameType":"b","amount":9.5,"isVideo":true,"ninePlaces":true,"fastTable":true})"},
        {game->getTablesByCriteria("a", "b", false, true, true, false, false, true, 9.5),
         "getTablesByCriteria",
         R"({"pokerType":"a","gameType":"b","amount":9.5,"notVideo":true,"fivePlaces":true,"fastTable":true})"},
        {game->getTablesByCriteria("a", "b", false, true, false, true, true, false, 9.5),
         "getTablesByCriteria",
         R"({"pokerType":"a","gameType":"b","amount":9.5,"notVideo":true,"ninePlaces":true,"standartTable":true})"},
        {game->getTablesByCriteria("a", "b", true, true, true, true, true, true, 9.5), "getTablesByCriteria",
         R"({"pokerType":"a","gameType":"b","amount":9.5})"},
        {game->takeActiveTablePlayer("a", "b", 3.5, true, false, true, false, true, 9.5, false),
         "takeActiveTablePlayer",
         R"({"pokerType":"a","gameType":"b","gameTableId":3.5,"isVideo":true,"fivePlaces":false,"ninePlaces":true,"standardTable":false,"fastTable":true,"amount":9.5,"fastSit":false})"},
        {game->takeActiveTablePlayer("a", "b", 3.5, false, true, false, false, true, 9.5, true),
         "takeActiveTablePlayer",
         R"({"pokerType":"a","gameType":"b","gameTableId":3.5,"isVideo":false,"fivePlaces":true,"ninePlaces":false,"standardTable":false,"fastTable":true,"amount":9.5,"fastSit":true})"},
        {game->takeActiveTablePlayer("a", "b", 3.5, false, false, true, true, false, 9.5, true),
         "takeActiveTablePlayer",
         R"({"pokerType":"a","gameType":"b","gameTableId":3.5,"isVideo":false,"fivePlaces":false,"ninePlaces":true,"standardTable":true,"fastTable":false,"amount":9.5,"fastSit":true})"},
        {game->takeLookLikeTable("a", 2.5, 3, 4, 5, false), "takeLookLikeTable",
         R"({"pokerType":"a","gameTableId":2.5,"minAmount":4,"maxAmount":5,"placeCount":3,"isVideo":false})"},
        {game->takeLookLikeTables("a", 2, true, 4, 5.5, 6.5), "takeLookLikeTables",
         R"({"pokerType":"a","placeCount":2,"isVideo":true,"gameTableId":4,"minAmount":5.5,"maxAmount":6.5})"},
        {game->reservePlayer(1, 2), "reservePlayer", R"({"index":1,"gameTableId":2})"},
        {game->takePlayer(1, 2.5), "takePlayer", R"({"gameTableId":1,"amount":2.5})"},
        {game->freePlayer(1), "validateFreePlayer", R"({"gameTableId":1})"},
        {game->movePlayerAway(1), "movePlayerAway", R"({"gameTableId":1})"},
        {game->makePlayerActive(1), "makePlayerActive", R"({"gameTableId":1})"},
        {game->increasePlayerBalance(1, 2.5), "increasePlayerBalance", R"({"gameTableId":1,"amount":2.5})"},
        {game->definePlayersPlaces(1), "definePlayersPlaces", R"({"gameTableId":1})"},
        {game->getCurrentGame(1), "getCurrentGame", R"({"gameTableId":1})"},
        {game->getGamePots(1), "getGamePots", R"({"gameTableId":1})"},
        {game->getTablePlayers(1), "getTablePlayers", R"({"gameTableId":1})"},
        {game->getPlayerByGuid("a"), "getPlayerByGuid", R"({"guid":"a"})"},
        {game->getPlayerCards("a"), "getPlayerCards", R"({"targetUserId":"a"})"},
        {game->doPlayerAction(1, 2.5), "doPlayerAction", R"({"gameTableId":1,"amount":2.5})"},
        {game->showCards(true), "showCards", R"({"show":true})"},
        {game->giveTipCroupier(1, "b"), "giveTipCroupier", R"({"gameTableId":1,"tagMessage":"b"})"},
        {game->registerSitNGo(1), "registerSitNGo", R"({"gameTableId":1})"},
        {game->deregisterSitNGo(1), "deregisterSitNGo", R"({"gameTableId":1})"},
        {game->validateRegistrationSitNGo("a"), "validateRegistrationSitNGo", R"({"targetUserId":"a"})"},
        {game->takePlaceSitNGo(4000000000), "takePlaceSitNGo", R"({"gameTableId":4000000000})"},
        {game->getTourneyPlayers(1), "getTourneyPlayers", R"({"gameTableId":1})"},
        {game->getTourneyTables(1), "getTourneyTables", R"({"gameTableId":1})"},
        {game->getTimeStartTourney(1), "getTimeStartTourney", R"({"gameTableId":1})"},
        {game->getCombination(1.5, 2, true), "getCombination", R"({"bet":1.5,"currencyId":2,"vip":true})"},
        {game->getWheelCombination(1.5, 2), "getWheelCombination", R"({"bet":1.5,"currencyId":2})"},
        {game->getColorOfCard(1.5, 2, 3), "getColorOfCard", R"({"bet":1.5,"currencyId":2,"color":3})"},
        {game->addCurrencyTemp("a", 2.5), "addCurrencyTemp", R"({"currency":"a","amount":2.5})"},
    });
    expectListeners({
        {game->gameUpdateListener(1), "listener.3.GameTable_1"},
        {game->gamePlayerUpdateListener(1), "listener.1.GameTable_1"},
        {game->gamePlayerCardsUpdateListener(), "listener.4"},
        {game->chipsTipListener(), "listener.17"},
        {game->sngTourneyGamePlayersUpdateListener(1), "listener.5.GameTable_1"},
        {game->sngPlayerFinishedTourneyListener(1), "listener.7.GameTable_1"},
        {game->sngKnockoutUserListener(1), "listener.8.GameTable_1"},
        {game->sngStatusListener(), "listener.16"},
        {game->gameNotificationListener(), "listener.6"},
        {game->roomTablesUpdateListener("a", "b", "c"), "listener.2.a_b_c"},
        {game->globalTablesUpdateListener(), "listener.2"},
        {game->mobileURLListener(), "listener.9"},
    });
    expectTopics({
        {game->subscribeOnGameTableTopic(1), "subscribe GameTable_1"},
        {game->unSubscribeOnGameTopic(1), "unsubscribe GameTable_1"},
        {game->subscribeOnRoomUpdate("a", "b", "c"), "subscribe a_b_c"},
        {game->unSubscribeOnRoomUpdate("a", "b", "c"), "unsubscribe a_b_c"},
        {game->subscribeOnTourneyStatusTopic(), "subscribe tourneys"},
        {game->unSubscribeOnTourneyStatusTopic(), "unsubscribe tourneys"},
    });
}

TEST_F(WireTable, MediaProvider) {
    const auto media = connected<MediaProvider>("media_provider");
    expectRequests({
        {media->getStreamByPlayerIndex(1, 2), "getStreamByPlayerIndex", R"({"index":1,"gameTableId":2})"},
        {media->getStreamByTableId(1), "getStreamByTableId", R"({"gameTableId":1})"},
        {media->getAllActiveStreams(), "getAllActiveStreams"},
        {media->announceVideoStream(record), "announceVideoStream", R"({"stream":{"id":1}})"},
        {media->claimVideoUser("a", 2, "c", "d"), "claimVideoUser",
         R"({"accusedId":"a","boardId":2,"reason":"c","screenshot":"d"})"},
        {media->smallBanUserAtVideoBoards("a"), "smallBanUserAtVideoBoards", R"({"targetUserId":"a"})"},
        {media->forcingPlaceLeaveWithWarning("a"), "forcingPlaceLeaveWithWarning", R"({"targetUserId":"a"})"},
        {media->getRandomStreamsByTables({1, 2}), "getRandomStreamsByTables", R"({"tables":[1,2]})"},
        {media->getRandomStreamsByTables({}), "getRandomStreamsByTables", R"({"tables":[]})"},
        {media->getRandomStreamsByGameType("a", "b"), "getRandomStreamsByGameType",
         R"({"pokerType":"a","gameType":"b"})"},
    });
    expectListeners({
        {media->videoStreamCreatedListener(), "listener.1"},
        {media->onPlayerVideoBanned(), "listener.2"},
        {media->bannedForVideoBoard(), "listener.3"},
        {media->cancelVideoBan(), "listener.4"},
        {media->leaveGameVideoListener(), "listener.5"},
    });
    expectTopics({
        {media->subscribeOnVideoTopic(), "subscribe video"},
        {media->unSubscribeOnVideoTopic(), "unsubscribe video"},
    });
}

TEST_F(WireTable, PokerUserProvider) {
    const auto users = connected<PokerUserProvider>("poker_user_provider");
    expectRequests({
        {users->getMyUserInfo("a", true, "c", 4, " e ", "f"), "getMyUserInfo",
         R"({"socialNetType":"a","isMobile":true,"mobileOS":"c","email":"f","version":4,"referSocialId":" e "})"},
        {users->getMyUserInfo("a", false, "c", 0, " "), "getMyUserInfo",
         R"({"socialNetType":"a","isMobile":false,"mobileOS":"c","email":null})"},
        {users->getMobileVersion(), "getMobileVersion"},
        {users->getAwardInfo(), "getAwardInfo"},
        {users->updateToken("a", "b", "c"), "updateToken",
         R"({"socialNetType":"a","isMobile":true,"tokenMobile":"b","mobileOS":"c"})"},
        {users->getMissedNotifications(), "getMissedNotifications"},
        {users->updateTutorialStep(1), "updateTutorialStep", R"({"tutorialStep":1})"},
        {users->getServerTime(), "getServerTime"},
        {users->getConfig(), "getConfig"},
        {users->getTutorialGUIDs(1), "getTutorialGUIDs", R"({"count":1})"},
        {users->getMobileAssetsConfig("a"), "getMobileAssetsConfig", R"({"subDirectory":"a"})"},
        {users->getMobileAsset("a", "b"), "getMobileAsset", R"({"subDirectory":"a","filePath":"b"})"},
        {users->recordLog("a", "b"), "recordLog", R"({"globalUserId":"a","log":"b"})"},
        {users->updateUserResults(1, "b"), "updateUserResults", R"({"results":1,"locale":"b"})"},
        {users->getUserProfile("a"), "getStrangeUserInfo", R"({"strangeUserID":"a"})"},
        {users->getTopUserInfo("a"), "getTopUserInfo", R"({"strangeUserID":"a"})"},
        {users->getUserStatistics(), "getUserStatistics"},
        {users->getUserAvatar("a"), "getUserAvatar", R"({"strangeUserID":"a","isSecure":true})"},
        {users->getUsersAvatarList("a"), "getUsersAvatarList", R"({"globalUserIds":"a"})"},
        {users->unlockUserSocial("a"), "openUserProfile", R"({"strangeUserID":"a"})"},
        {users->updateSocialProfile(record), "updateSocialProfile", R"({"user":{"id":1}})"},
        {users->changeNickname("a"), "changeNickname", R"({"nickName":"a"})"},
        {users->changeAnonymity(true), "changeAnonymity", R"({"anonymous":true})"},
        {users->getLevelsConfig(), "getLevelsConfig"},
        {users->getTop(1), "getTop", R"({"topId":1})"},
        {users->joinSocialGroup(), "joinSocialGroup"},
        {users->sendFriendInvitation(1, "b", "c"), "sendFriendInvitation",
         R"({"version":1,"userId":"b","message":"c"})"},
        {users->saveInvitedSocialFriend("a", "b"), "saveInvitedSocialFriend",
         R"({"invitedFriendSocialId":"a","socialNetType":"b"})"},
        {users->obtainWallPostAward("a"), "obtainWallPostAward", R"({"type":"a"})"},
        {users->getWallPostConfig(), "getWallPostConfig"},
        {users->awardUserForReview("a"), "awardUserForReview", R"({"globalUserId":"a"})"},
        {users->updateSocialFriends({"a", "b"}), "updateSocialFriends", R"({"friendsSocialIds":["a","b"]})"},
        {users->getSocialFriendsGlobalIds(), "getSocialFriendsGlobalIds"},
        {users->getPokerFriendsGlobalIds(), "getPokerFriendsGlobalIds"},
        {users->askForFriendship("a"), "askForFriendship", R"({"strangeUserID":"a"})"},
        {users->acceptFriendship("a"), "acceptFriendship", R"({"strangeUserID":"a"})"},
        {users->declineFriendship("a"), "declineFriendship", R"({"strangeUserID":"a"})"},
        {users->cancelFriendship("a"), "cancelFriendship", R"({"strangeUserID":"a"})"},
        {users->getPresentsConfig(), "getPresentsConfig"},
        {users->getUserPresents("a"), "getUserPresents", R"({"targetUserId":"a"})"},
        {users->sendPresent("a", 2, "c", 4), "sendPresent",
         R"({"targetUserId":"a","presentId":2,"description":"c","visibilityType":4})"},
        {users->sendSeveralPresent(1, 2, "c", 4.5), "sendSeveralPresent",
         R"({"gameTableId":1,"presentId":2,"description":"c","visibilityType":4.5})"},
        {users->deletePresent({1, 2}), "deletePresent", R"({"userPresentIds":[1,2]})"},
        {users->deletePresent({}), "deletePresent", R"({"userPresentIds":[]})"},
        {users->getCollectionsConfig(), "getCollectionsConfig"},
        {users->getUserCollections("a"), "getUserCollections", R"({"targetUserId":"a"})"},
        {users->exchangeCollectionToCurrency(1), "exchangeCollectionToCurrency", R"({"collectionId":1})"},
        {users->getAchievementsConfig(), "getAchievementsConfig"},
        {users->getUserAchievements("a"), "getUserAchievements", R"({"targetUserId":"a"})"},
        {users->getRespectStarConfig(), "getRespectStarConfig"},
        {users->getUserRespects("a", "b"), "getUserRespects", R"({"globalUserId":"a","targetUserId":"b"})"},
        {users->getAvailableRespects("a"), "getAvailableRespects", R"({"globalUserId":"a"})"},
        {users->sendRespect("a", "b"), "sendRespect", R"({"globalUserId":"a","receiverId":"b"})"},
        {users->buyRespects(1, "b"), "buyRespects", R"({"amount":1,"globalUserId":"b"})"},
        {users->getUserCurrencies("a"), "getUserCurrencies", R"({"targetUserId":"a"})"},
        {users->exchangeCurrency(1.5, 2), "exchangeCurrency", R"({"amount":1.5,"currencyId":2})"},
        {users->sendUserCurrency("a", 2), "sendUserCurrency", R"({"targetUserId":"a","currencyId":2})"},
        {users->getVIPOffersList(), "getVIPOffersList"},
        {users->becomeVIP(1, 2), "becomeVIP", R"({"offerId":1,"currencyId":2})"},
        {users->getBonusConfig("a"), "getBonusConfig", R"({"bonusName":"a"})"},
        {users->collectBonus("a"), "collectBonus", R"({"bonusName":"a"})"},
        {users->getWheelOfFortunePrizes("a"), "getWheelOfFortunePrizes", R"({"type":"a"})"},
        {users->wheelSpin("a"), "wheelSpin", R"({"type":"a"})"},
        {users->sendUserWarning("a"), "sendUserWarning", R"({"targetUserId":"a"})"},
        {users->sendUserNoFaceWarning("a"), "sendUserNoFaceWarning", R"({"targetUserId":"a"})"},
        {users->deleteNotification(1), "deleteNotification", R"({"id":1})"},
    });
    expectListeners({
        {users->acceptGiftListener(), "listener.1"},
        {users->currencyUpdateListener(), "listener.2"},
        {users->userBannedListener(), "listener.3"},
        {users->getCollectionItemListener(), "listener.6"},
        {users->comingFriendListener(), "listener.7"},
        {users->invitingFriendListener(), "listener.8"},
        {users->canceledFriendListener(), "listener.9"},
        {users->ourSocialProfileUnlockedListener(), "listener.11"},
        {users->friendsInstallAppListener(), "listener.12"},
        {users->achievementProgressListener(), "listener.14"},
        {users->levelProgressListener(), "listener.15"},
        {users->friendOnlineChangeListener(), "listener.17"},
        {users->VIPModelUpdateListener(), "listener.18"},
        {users->onNotificationBonusListener(), "listener.19"},
        {users->friendBoardChangeListener(), "listener.20"},
        {users->availableRespectsUpdateListener(), "listener.21"},
        {users->respectsUpdateListener(), "listener.22"},
        {users->notificationVIPBonusListener(), "listener.23"},
        {users->getCollectionFullListener(), "listener.26"},
        {users->sngUserFinishTourneyListener(), "listener.28"},
        {users->invalidSessionListener(), "listener.29"},
        {users->onlineUsersListener(), "listener.30"},
        {users->technicalWorksListener(), "listener.31"},
        {users->topPlaceReceivedListener(), "listener.32"},
        {users->sngKnockoutPlayerByUsListener(), "listener.33"},
        {users->sngRegistrationUpdateStatusListener(), "listener.34"},
        {users->sngRegistrationUpdateUsersListener(), "listener.35"},
        {users->warningVideoBanUserListener(), "listener.36"},
        {users->newPrivateMessageListener(), "listener.37"},
        {users->mobileInstallAward(), "listener.38"},
        {users->lobbyTablesListener(), "listener.39"},
        {users->slotProgressListener(), "listener.40"},
        {users->offerWallAwardListener(), "listener.41"},
        {users->warningNoFaceVideoListener(), "listener.42"},
    });
    expectTopics({
        {users->subscribeRoomUpdate(), "subscribe rooms"},
        {users->subscribeLobbyTables(), "subscribe LobbyTables"},
        {users->unSubscribeLobbyTables(), "unsubscribe LobbyTables"},
    });
}

TEST_F(WireTable, UserProvider) {
    const auto user = connected<UserProvider>("user_provider");
    expectRequests({
        {user->createUser(record, true), "createUser", R"({"user":{"id":1},"anonymous":true})"},
        {user->getFriendUserInfo("a"), "getFriendUserInfo", R"({"friendGlobalId":"a"})"},
    });
}

} // namespace
