#pragma once

#include <array>

#include "GameServer.h"
#include "chat/records/ChatContracts.h"

namespace poker::server {

class Dealer;

// Currencies.
constexpr int CHIPS = 0;
constexpr int COINS = 3;

// Each feature brings its own rows.
const std::vector<OperationRow>& accountOperations();
const std::vector<OperationRow>& bonusOperations();
const std::vector<OperationRow>& catalogueOperations();
const std::vector<OperationRow>& chatOperations();
const std::vector<OperationRow>& friendOperations();
const std::vector<OperationRow>& giftOperations();
const std::vector<OperationRow>& marketOperations();
const std::vector<OperationRow>& mediaOperations();
const std::vector<OperationRow>& playerOperations();
const std::vector<OperationRow>& profileOperations();
const std::vector<OperationRow>& pushOperations();
const std::vector<OperationRow>& seatOperations();
const std::vector<OperationRow>& tableOperations();
const std::vector<OperationRow>& topOperations();
const std::vector<OperationRow>& tourneyOperations();

// Whose session the request belongs to; throws an Error without one.
Player& signedIn(const Call& call);
// Whom that field of the request names; throws an Error for nobody.
Player& known(const Call& call, const char* field);
// Whom its "globalUserIds" name; strangers are left out.
std::vector<Player*> listed(const Call& call);
// The table that it is about; throws an Error when there is none.
Dealer& dealerOf(const Call& call);
// The records that name a player, the second with what he has done.
Json avatarOf(const GameServer& server, const Player& player);
Json profileOf(const GameServer& server, const Player& player);
// Whether others can open his page in a network. Who has signed in with a network may hide his page.
bool hasPage(const Player& player);
// What a browser shows of him.
HttpResponse pageOf(const GameServer& server, const Player& player);
// Changes a balance, and tells the player. Throws an Error when he has too little.
void pay(GameServer& server, Player& player, int currency, double amount);
struct CollectionReward {
    int currency = 0;
    int amount = 0;
    int items = 0; // their ids begin at 1
};
// Throws an Error when there is no such collection.
CollectionReward rewardOf(int collectionId);
// How many kinds the catalogue has; their ids begin at 1.
int collectionKinds();
int giftKinds();
struct GiftPrice {
    int currency = 0;
    int amount = 0;
    bool isForVIP = false;
};
// Throws an Error when there is no such gift.
GiftPrice giftPriceOf(int presentId);
// For a day.
bool isShown(const player::UserGiftItemContract& gift);
// The newest is the first. Each player's gifts have ids of their own.
void addGift(Player& player, player::UserGiftItemContract& gift);
// A prize of chips or coins.
Json money(int currency, int amount);
// The daily bonus of the sixth day in a row. The seventh brings a free wheel, which pays no less.
constexpr int SIXTH_DAY_CHIPS = 5000;
// Of a wheel of fortune, by sector.
Json wheelPrizes(const std::string& type);
// An order of the control line about bonuses and their games; false for another one.
bool steerBonuses(World& world, const HttpRequest& request);
// An order about what players say, and who is banned from it or from web-cams; false for another one.
bool steerChat(GameServer& server, const HttpRequest& request);
// As the chat knows him, with his ban.
chat::ChatUserContract chatUserOf(const Player& player);
// By experience.
int levelOf(const Player& player);
// What the client promises for a new level or an achievement.
struct Award {
    int chips = 0;
    int coins = 0;
};
Award awardForLevel(int level);
// For all goals above one count, up to the other.
Award awardForAchievement(const std::string& type, double above, double upTo);

// What the first sign-in of a day brings: his days in a row, respects to give, and what VIPs get.
void beginDay(GameServer& server, Player& player);
// For a player who stays signed in past midnight: a VIP gets his share then. The day counts with the next
// sign-in.
void stayOn(GameServer& server, Player& player);

// So many days of VIP for so many coins, or for chips.
struct VIPOffer {
    int days;
    int coins;
    constexpr int chips() const { return coins * 10000; }
};
inline constexpr std::array<VIPOffer, 3> VIP_OFFERS{{{1, 5}, {7, 25}, {30, 80}}};
// What VIP brings each day.
constexpr int VIP_CHIPS = 5000, VIP_LAUNCHES = 5, VIP_PROFILES = 3;
bool isVIP(const Player& player);
// From now or from the end of what he has, and tells the player, at once or after so many milliseconds.
void extendVIP(GameServer& server, Player& player, int days, double silence = 0);
// Gives what VIP brings each day, once: false if he has it already, or isn't VIP.
bool beginVIPDay(GameServer& server, Player& player);
// What is left of it.
void tellVIP(GameServer& server, const Player& player);
// None if he isn't VIP.
Json vipRecord(const Player& player);
// The simulated store tells of a purchase: "player" is his global user id, "product" the offer, or "video"
// for one that was watched for chips.
HttpResponse takePayment(GameServer& server, const HttpRequest& request);

} // namespace poker::server
