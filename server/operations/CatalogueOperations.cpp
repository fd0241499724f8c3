#include "GameServer.h"
#include "Operations.h"
#include "kernel/Error.h"

namespace poker::server {

namespace {

// Names and captions are keys of the phrases in assets/locales.
struct Gift {
    int category;
    const char* name;
    int currency;
    int price;
    bool isForVIP = false;
};
constexpr Gift GIFTS[] = {
    {1, "coffee", CHIPS, 500},
    {1, "tea", CHIPS, 500},
    {1, "beer", CHIPS, 1000},
    {1, "wine", CHIPS, 2500},
    {1, "whisky", CHIPS, 5000},
    {1, "cocktail", CHIPS, 2500},
    {1, "champagne", COINS, 2},
    {2, "cake", CHIPS, 2500},
    {2, "doughnut", CHIPS, 500},
    {2, "chocolate", CHIPS, 1000},
    {2, "iceCream", CHIPS, 1000},
    {2, "pizza", CHIPS, 1000},
    {2, "burger", CHIPS, 1000},
    {2, "popcorn", CHIPS, 500},
    {3, "rose", CHIPS, 1000},
    {3, "bouquet", CHIPS, 5000},
    {3, "heart", CHIPS, 2500},
    {3, "loveLetter", CHIPS, 1000},
    {3, "teddyBear", CHIPS, 5000},
    {3, "ring", COINS, 5},
    {4, "clover", CHIPS, 1000},
    {4, "ladybird", CHIPS, 1000},
    {4, "dice", CHIPS, 2500},
    {4, "crystalBall", CHIPS, 5000},
    {4, "amulet", COINS, 1},
    {5, "dog", CHIPS, 5000},
    {5, "cat", CHIPS, 5000},
    {5, "owl", CHIPS, 5000},
    {5, "panda", CHIPS, 10000},
    {5, "unicorn", COINS, 2},
    {5, "shark", COINS, 1},
    {6, "watch", COINS, 5},
    {6, "car", COINS, 10},
    {6, "yacht", COINS, 15, true},
    {6, "plane", COINS, 15, true},
    {6, "diamond", COINS, 10, true},
    {6, "crown", COINS, 10, true},
    {7, "balloon", CHIPS, 500},
    {7, "fireworks", CHIPS, 2500},
    {7, "snowman", CHIPS, 1000},
    {7, "christmasTree", CHIPS, 2500},
    {7, "pumpkin", CHIPS, 1000},
};

struct Collection {
    const char* name;
    const char* items[5];
    int currency;
    int reward;
};
constexpr Collection COLLECTIONS[] = {
    {"seafarer", {"anchor", "compass", "shell", "octopus", "sailboat"}, CHIPS, 25000},
    {"band", {"guitar", "violin", "trumpet", "drum", "microphone"}, CHIPS, 25000},
    {"garden", {"sunflower", "tulip", "cactus", "mushroom", "bee"}, CHIPS, 50000},
    {"magician", {"topHat", "wand", "rabbit", "dove", "joker"}, CHIPS, 100000},
    {"sport", {"football", "racket", "skates", "boxingGlove", "goldMedal"}, COINS, 10},
    {"space", {"rocket", "planet", "comet", "telescope", "alien"}, COINS, 25},
};

// The goals of the levels; a single one has no number.
struct Achievement {
    const char* type;
    std::vector<int> goals;
    int first() const { return goals.size() > 1 ? 1 : 0; }
};
const Achievement ACHIEVEMENTS[] = {
    {"typeGroup", {1}},
    {"typeFirstBlood", {1}},
    {"typeVictoryTaste", {10, 100, 500, 2000, 10000}},
    {"typeWatchmaker", {10, 50, 200}},
    {"typeCompanySoul", {5, 20, 50}},
    {"typeSurprise", {10, 50, 200}},
    {"typeFrequenter", {7, 30, 100}},
    {"typeHighCard", {5, 25, 100}},
    {"typeOnePair", {25, 100, 500}},
    {"typeTwoPairs", {25, 100, 500}},
    {"typeSet", {10, 50, 250}},
    {"typeStraight", {10, 50, 250}},
    {"typeFlush", {10, 50, 250}},
    {"typeFullHouse", {5, 25, 100}},
    {"typeQuads", {1, 5, 25}},
    {"typeStraightFlush", {1, 3, 10}},
    {"typeRoyalFlush", {1, 2, 3}},
    {"typeAllIn", {25, 100, 500}},
    {"typeAllInWin", {10, 50, 250}},
    {"typeChallenger", {5, 50, 250}},
    {"typeTriumphant", {1, 10, 50}},
    {"typeRelic", {10, 50, 250}},
    {"typeCollector", {1, 10, 50}},
    {"typeHandyman", {1, 10, 50}},
    {"typeChampion", {100000, 1000000, 10000000}},
    {"typeAristocrat", {7, 30, 180}},
    {"typeElegance", {10, 50, 250}},
    {"typeFellow", {10, 50, 250}},
    {"typeElite", {10, 25, 50}},
};

Award awardForGoal(int level) {
    return {.chips = 1000 * (level + 1) * (level + 1), .coins = level > 2 ? level : 0};
}

// A post's picture, by its address and as VK knows it.
std::string postPicture(const Call& call) {
    return call.server.faceAddress(1, "big");
}
constexpr const char* VK_POST_PICTURE = "-1_1";

Json getPresentsConfig(const Call&) {
    Json::Array gifts;
    for (const Gift& gift : GIFTS) {
        gifts.push_back(Json::object({{"presentId", static_cast<int>(gifts.size()) + 1},
                                      {"category", gift.category},
                                      {"caption", gift.name},
                                      {"iconUrl", gift.name},
                                      {"displayDurationH", 24},
                                      {"purchaseCurrency", gift.currency},
                                      {"purchaseCost", gift.price},
                                      {"visible", true},
                                      {"vip", gift.isForVIP}}));
    }
    return Json::object({{"presentsList", gifts}});
}

Json getCollectionsConfig(const Call& call) {
    Json::Array collections;
    for (const Collection& collection : COLLECTIONS) {
        Json::Array items;
        for (const char* item : collection.items) {
            items.push_back(Json::object({{"id", static_cast<int>(items.size()) + 1},
                                          {"name", item},
                                          {"itemIconURL", item},
                                          {"nameLocaleId", item},
                                          {"vkURL", VK_POST_PICTURE},
                                          {"commonURL", postPicture(call)}}));
        }
        collections.push_back(
            Json::object({{"collectionId", static_cast<int>(collections.size()) + 1},
                          {"items", items},
                          {"name", collection.name},
                          {"nameLocaleId", std::string("common.collections.") + collection.name},
                          {"rewardAmount", collection.reward},
                          {"rewardCurrency", collection.currency}}));
    }
    return Json::object({{"collectionsList", collections}});
}

Json getAchievementsConfig(const Call& call) {
    Json::Array types;
    for (const Achievement& achievement : ACHIEVEMENTS) {
        Json::Array levels;
        for (const int goal : achievement.goals) {
            const int level = achievement.first() + static_cast<int>(levels.size());
            const Award award = awardForGoal(level);
            levels.push_back(Json::object({{"id", level},
                                           {"goalCount", goal},
                                           {"chipsAward", award.chips},
                                           {"coinsAward", award.coins}}));
        }
        types.push_back(Json::object({{"id", static_cast<int>(types.size()) + 1},
                                      {"achieveType", achievement.type},
                                      {"achievements", levels},
                                      {"achieveIconURL", achievement.type},
                                      {"commonWallPostUrl", postPicture(call)},
                                      {"vkWallPostUrl", VK_POST_PICTURE}}));
    }
    return Json::object({{"achievements", types}});
}

constexpr int LEVELS = 60;
// Each level takes 100 more than the one before.
constexpr int experienceFor(int level) {
    return 50 * level * (level - 1);
}

Json getLevelsConfig(const Call& call) {
    Json::Array levels;
    for (int level = 1; level <= LEVELS; ++level) {
        const Award award = awardForLevel(level);
        levels.push_back(Json::object({{"level", level},
                                       {"requiredExperience", experienceFor(level)},
                                       {"chipsAward", award.chips},
                                       {"coinsAward", award.coins}}));
    }
    Json::Array statuses;
    for (const auto& [caption, rating] :
         {std::pair{"novice", 0}, std::pair{"amateur", 50}, std::pair{"regular", 250},
          std::pair{"expert", 1000}, std::pair{"master", 5000}, std::pair{"legend", 25000}}) {
        statuses.push_back(Json::object({{"statusId", static_cast<int>(statuses.size()) + 1},
                                         {"requiredRating", rating},
                                         {"caption", caption},
                                         {"iconUrl", caption},
                                         {"commonWallPostUrl", postPicture(call)},
                                         {"vkWallPostUrl", VK_POST_PICTURE}}));
    }
    return Json::object({{"levels", levels}, {"statuses", statuses}});
}

Json getVIPOffersList(const Call&) {
    Json::Array offers;
    for (const VIPOffer& offer : VIP_OFFERS) {
        offers.push_back(Json::object({{"offerId", static_cast<int>(offers.size()) + 1},
                                       {"days", offer.days},
                                       {"currencyId", COINS},
                                       {"price", offer.coins},
                                       {"anotherCurrencyId", CHIPS},
                                       {"anotherPrice", offer.chips()}}));
    }
    return Json::object({{"offers", offers},
                         {"privileges", Json::object({{"dailyBonusCurrencyId", CHIPS},
                                                      {"dailyBonusAmount", VIP_CHIPS},
                                                      {"rotateCount", VIP_LAUNCHES},
                                                      {"availableProfileCountInVIPStatus", VIP_PROFILES}})}});
}

Json getTableBlinds(const Call&) {
    return Json::object({{"tableBlindes", Json::Array(BLINDS.begin(), BLINDS.end())}});
}

Json getRespectStarConfig(const Call&) {
    Json::Array stars;
    for (const int amount : {10, 50, 100, 500, 1000}) {
        const std::string name = "star" + std::to_string(amount);
        stars.push_back(Json::object({{"respectsAmount", amount}, {"starName", name}, {"iconUrl", name}}));
    }
    return Json::object({{"respectStars", stars}});
}

constexpr int WALL_POST_AWARD = 1000;

Json getWallPostConfig(const Call& call) {
    Json::Array posts;
    for (const char* type :
         {"levelAward", "vipAward", "collectionAward", "presentAward", "loyaltyAward", "callFriend"}) {
        posts.push_back(Json::object({{"itemType", type},
                                      {"postUrl", postPicture(call)},
                                      {"postId", VK_POST_PICTURE},
                                      {"amount", WALL_POST_AWARD},
                                      {"currencyId", CHIPS}}));
    }
    return Json::object({{"posts", posts}});
}

Json obtainWallPostAward(const Call& call) {
    pay(call.server, signedIn(call), CHIPS, WALL_POST_AWARD);
    return Json::object();
}

Json getWheelOfFortunePrizes(const Call& call) {
    return Json::object({{"prizes", wheelPrizes(call.request.body["type"].text())}});
}

Json getBanReasons(const Call&) {
    return Json::object({{"banReasons", Json::object({{"1", "spam"},
                                                      {"2", "insult"},
                                                      {"3", "advertising"},
                                                      {"4", "unfair"},
                                                      {"5", "obscene"},
                                                      {"6", "other"}})}});
}

} // namespace

Json money(int currency, int amount) {
    return Json::object(
        {{"type", "MONEY"}, {"money", Json::object({{"currencyId", currency}, {"amount", amount}})}});
}

Json wheelPrizes(const std::string& type) {
    const int worth = type == "PAY" ? 5 : type == "VIP" ? 2 : 1;
    const int least = type == "PAY" ? 0 : SIXTH_DAY_CHIPS;
    Json::Array prizes;
    for (const int chips :
         {500, 1000, 750, 5000, 500, 2500, 750, 0, 500, 1000, 2500, 750, 10000, 500, 1000, 0})
        prizes.push_back(chips ? money(CHIPS, least + chips * worth) : money(COINS, worth));
    if (type == "PAY") prizes[15] = Json::object({{"type", "VIP"}, {"days", 1}});
    return prizes;
}

CollectionReward rewardOf(int collectionId) {
    if (collectionId < 1 || collectionId > static_cast<int>(std::size(COLLECTIONS)))
        throw Error("no collection " + std::to_string(collectionId));
    const Collection& collection = COLLECTIONS[collectionId - 1];
    return {collection.currency, collection.reward, static_cast<int>(std::size(collection.items))};
}

Award awardForLevel(int level) {
    return {.chips = 1000 * level, .coins = level % 5 == 0 ? level / 5 : 0};
}

Award awardForAchievement(const std::string& type, double above, double upTo) {
    Award all;
    for (const Achievement& achievement : ACHIEVEMENTS) {
        if (achievement.type != type) continue;
        int level = achievement.first();
        for (const int goal : achievement.goals) {
            const Award award = awardForGoal(level++);
            if (goal <= above || goal > upTo) continue;
            all.chips += award.chips;
            all.coins += award.coins;
        }
    }
    return all;
}

int levelOf(const Player& player) {
    int level = 1;
    while (level < LEVELS && experienceFor(level + 1) <= player.experience)
        ++level;
    return level;
}

int collectionKinds() {
    return static_cast<int>(std::size(COLLECTIONS));
}

int giftKinds() {
    return static_cast<int>(std::size(GIFTS));
}

GiftPrice giftPriceOf(int presentId) {
    if (presentId < 1 || presentId > giftKinds()) throw Error("no gift " + std::to_string(presentId));
    const Gift& gift = GIFTS[presentId - 1];
    return {gift.currency, gift.price, gift.isForVIP};
}

const std::vector<OperationRow>& catalogueOperations() {
    static const std::vector<OperationRow> rows{
        {"poker_user_provider", "getPresentsConfig", getPresentsConfig},
        {"poker_user_provider", "getCollectionsConfig", getCollectionsConfig},
        {"poker_user_provider", "getAchievementsConfig", getAchievementsConfig},
        {"poker_user_provider", "getLevelsConfig", getLevelsConfig},
        {"poker_user_provider", "getVIPOffersList", getVIPOffersList},
        {"poker_user_provider", "getRespectStarConfig", getRespectStarConfig},
        {"poker_user_provider", "getWallPostConfig", getWallPostConfig},
        {"poker_user_provider", "obtainWallPostAward", obtainWallPostAward},
        {"poker_user_provider", "getWheelOfFortunePrizes", getWheelOfFortunePrizes},
        {"game_provider", "getTableBlindes", getTableBlinds},
        {"chat_provider", "getBanReasons", getBanReasons},
    };
    return rows;
}

} // namespace poker::server
