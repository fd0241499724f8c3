#include "Progress.h"

#include "cards/HandRank.h"
#include "operations/Operations.h"
#include "player/achievements/records/AchievementContracts.h"
#include "player/collections/records/CollectionContracts.h"
#include "player/respects/records/RespectContracts.h"
#include "player/user/records/ProgressContracts.h"

namespace poker::server {

namespace {

constexpr const char* USER = "PokerUserProvider";
// As connection/providers/PokerUserProvider.h has them.
enum Push { COLLECTION_ITEM = 6, ACHIEVEMENT = 14, EXPERIENCE = 15, RESPECT = 22 };

void give(const Tables& tables, Player& player, const Award& award) {
    for (const auto& [currency, amount] : {std::pair{CHIPS, award.chips}, {COINS, award.coins}}) {
        if (amount == 0) continue;
        player.balances[currency] += amount;
        tables.tellAccount(player, currency);
    }
}

void addExperience(Tables& tables, Player& player) {
    const int before = levelOf(player);
    player.experience += POINTS;
    tables.tell(player, USER, EXPERIENCE,
                player::LevelProgressContract{static_cast<unsigned>(player.experience)});
    for (int level = before + 1; level <= levelOf(player); ++level)
        give(tables, player, awardForLevel(level));
    reach(tables, player, "typeElite", levelOf(player));
}

void findItem(Tables& tables, Player& player) {
    const int collection = 1 + static_cast<int>(tables.random(static_cast<std::size_t>(collectionKinds())));
    const int items = rewardOf(collection).items;
    const int item = 1 + static_cast<int>(tables.random(static_cast<std::size_t>(items)));
    std::map<int, int>& found = player.collectionItems[collection];
    const bool isNew = ++found[item] == 1;
    tables.tell(
        player, USER, COLLECTION_ITEM,
        player::CollectionItemPrizeContract{
            .collectionId = collection, .userCollectionItem = player::CollectionItemContract{.id = item}});
    count(tables, player, "typeRelic");
    const auto owned = std::ranges::count_if(found, [](const auto& entry) { return entry.second > 0; });
    if (isNew && owned == items) count(tables, player, "typeCollector");
}

} // namespace

void count(Tables& tables, Player& player, const char* achievement, double gain) {
    reach(tables, player, achievement, player.achievements[achievement] + gain);
}

void reach(Tables& tables, Player& player, const char* achievement, double total) {
    double& progress = player.achievements[achievement];
    if (total <= progress) return;
    const double before = std::exchange(progress, total);
    tables.tell(player, USER, ACHIEVEMENT,
                player::AchievementProgressContract{achievement, total, total - before});
    give(tables, player, awardForAchievement(achievement, before, total));
}

const char* winWith(int category) {
    using cards::Category;
    switch (category) {
        case Category::ROYAL_FLUSH: return "typeRoyalFlush";
        case Category::STRAIGHT_FLUSH: return "typeStraightFlush";
        case Category::FOUR_OF_A_KIND: return "typeQuads";
        case Category::FULL_HOUSE: return "typeFullHouse";
        case Category::FLUSH: return "typeFlush";
        case Category::STRAIGHT: return "typeStraight";
        case Category::THREE_OF_A_KIND: return "typeSet";
        case Category::TWO_PAIR: return "typeTwoPairs";
        case Category::ONE_PAIR: return "typeOnePair";
        default: return "typeHighCard";
    }
}

void countHand(Tables& tables, Player& player, const PlayedHand& hand) {
    constexpr double LUCK = 0.3; // of finding something with a win
    addExperience(tables, player);
    reach(tables, player, "typeFirstBlood", 1);
    if (hand.won <= 0) return;
    count(tables, player, "typeVictoryTaste");
    if (hand.category > 0) count(tables, player, winWith(hand.category));
    if (hand.isAllIn) count(tables, player, "typeAllInWin");
    if (hand.isForChips) countChips(tables, player, hand.won);
    if (!isComputer(player) && tables.happens(LUCK)) findItem(tables, player);
}

void countChips(Tables& tables, Player& player, double won) {
    count(tables, player, "typeChampion", won);
    if (won > 0) player.chipsWon.add(won);
}

void giveRespect(Tables& tables, Player& from, Player& to) {
    ++to.respects;
    to.respectsReceived.add(1);
    tables.tell("rooms", USER, RESPECT,
                player::GameRespectsContract{.senderId = from.globalUserId,
                                             .receiverId = to.globalUserId,
                                             .receiverRespectsAmount = to.respects});
    count(tables, from, "typeFellow");
    count(tables, to, "typeElegance");
}

} // namespace poker::server
