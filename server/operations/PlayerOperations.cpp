#include <sstream>

#include "GameServer.h"
#include "Operations.h"
#include "kernel/Error.h"
#include "kernel/Number.h"
#include "player/user/records/UserProfileContract.h"

namespace poker::server {

Player& known(const Call& call, const char* field) {
    const std::string id = call.request.body[field].text();
    if (Player* player = call.server.world.playerByGlobalId(id)) return *player;
    throw Error("no player " + id);
}

std::vector<Player*> listed(const Call& call) {
    std::vector<Player*> players;
    std::istringstream ids(call.request.body["globalUserIds"].text());
    for (std::string id; std::getline(ids, id, ',');) {
        if (Player* player = call.server.world.playerByGlobalId(id)) players.push_back(player);
    }
    return players;
}

Json avatarOf(const GameServer& server, const Player& player) {
    const auto photo = [&](const char* field, const char* size) {
        return player.face > 0 ? Json(server.photoOf(player, size)) : player.social[field];
    };
    return Json::object({{"globalUserId", player.globalUserId},
                         {"nickName", player.nickName()},
                         {"photoBig", photo("photoBig", "big")},
                         {"photoSmall", photo("photoSmall", "small")},
                         {"pokerLevel", levelOf(player)},
                         {"anonymous", player.isAnonymous},
                         {"vip", isVIP(player)},
                         {"isMobile", player.face % 3 == 1}});
}

namespace {

Text bestHand(const Player& player) {
    return joined(player.statistics.bestCards);
}

} // namespace

Json profileOf(const GameServer& server, const Player& player) {
    const Statistics& all = player.statistics;
    player::UserProfileContract profile;
    readJson(avatarOf(server, player), profile);
    profile.experience = player.experience;
    profile.bestCombo = bestHand(player);
    profile.gamesPlayed = all.handsPlayed;
    profile.gamesWon = all.handsWon;
    profile.maxWin = all.biggestWin;
    profile.openedUsers = player.openedUsers;
    profile.reputation = player.reputation;
    profile.tourneysPlayed = player.tourneysPlayed;
    profile.tourneysWon = player.tourneysWon;
    profile.viewers = player.viewers;
    profile.visitsInARowCounter = player.visitsInARow;
    profile.groupMember = player.achievements.contains("typeGroup");
    profile.tutorialStepsPassed = player.tutorialStep;
    profile.isNickWasChanged = !player.chosenNickName.empty();
    readJson(vipRecord(player), profile.userVIPModel);
    profile.spentMoney = player.spentMoney;
    profile.adsViews = player.watchedVideos;
    if (player.watchedVideos > 0) profile.lastAdsView = isoDate(player.lastVideo);
    return asJson(profile);
}

namespace {

Json getUserCurrencies(const Call& call) {
    Json::Object balances;
    for (const auto& [currency, amount] : known(call, "targetUserId").balances)
        balances.emplace_back(std::to_string(currency), amount);
    return Json::object({{"userCurrency", balances}});
}

Json getUserAchievements(const Call& call) {
    Json::Object counts;
    for (const auto& [type, count] : known(call, "targetUserId").achievements)
        counts.emplace_back(type, Json::object({{"currentCount", count}}));
    return Json::object({{"achievements", counts}});
}

Json getUserCollections(const Call& call) {
    Json::Array collections;
    for (const auto& [collection, found] : known(call, "targetUserId").collectionItems) {
        Json::Array items;
        for (const auto& [item, amount] : found)
            items.push_back(Json::object({{"id", item}, {"amount", amount}}));
        collections.push_back(Json::object({{"collectionId", collection}, {"items", items}}));
    }
    return Json::object({{"collections", collections}});
}

// Those that are still on show.
Json getUserPresents(const Call& call) {
    Player& player = known(call, "targetUserId");
    call.server.tables->computers.giveGifts(player);
    player::UserGiftsContract gifts = player.gifts;
    std::erase_if(gifts.presents, [](const auto& gift) { return !isShown(gift); });
    return asJson(gifts);
}

Json getUserRespects(const Call& call) {
    return Json::object({{"amount", known(call, "targetUserId").respects}});
}

Json getAvailableRespects(const Call& call) {
    return Json::object({{"amount", signedIn(call).availableRespects}});
}

Json getUserStatistics(const Call& call) {
    const Statistics& all = signedIn(call).statistics;
    return asJson(player::UserStatisticsContract{.gamesPlayed = all.handsPlayed,
                                                 .gamesWon = all.handsWon,
                                                 .bestCombo = bestHand(signedIn(call)),
                                                 .maxWin = all.biggestWin});
}

Json getUserAvatar(const Call& call) {
    return avatarOf(call.server, known(call, "strangeUserID"));
}

Json getUsersAvatarList(const Call& call) {
    Json::Array users;
    for (const Player* player : listed(call))
        users.push_back(avatarOf(call.server, *player));
    return Json::object({{"users", users}});
}

Json updateTutorialStep(const Call& call) {
    signedIn(call).tutorialStep = toInt32(call.request.body["tutorialStep"].number());
    return Json::object();
}

// What has happened to a player who was away comes as it would have come then.
Json getMissedNotifications(const Call& call) {
    call.server.tellNews(signedIn(call));
    return Json::object();
}

} // namespace

const std::vector<OperationRow>& playerOperations() {
    static const std::vector<OperationRow> rows{
        {"poker_user_provider", "getUserCurrencies", getUserCurrencies},
        {"poker_user_provider", "getUserAchievements", getUserAchievements},
        {"poker_user_provider", "getUserCollections", getUserCollections},
        {"poker_user_provider", "getUserPresents", getUserPresents},
        {"poker_user_provider", "getUserRespects", getUserRespects},
        {"poker_user_provider", "getAvailableRespects", getAvailableRespects},
        {"poker_user_provider", "getUserAvatar", getUserAvatar},
        {"poker_user_provider", "getUserStatistics", getUserStatistics},
        {"poker_user_provider", "getUsersAvatarList", getUsersAvatarList},
        {"poker_user_provider", "updateTutorialStep", updateTutorialStep},
        {"poker_user_provider", "getMissedNotifications", getMissedNotifications},
    };
    return rows;
}

} // namespace poker::server
