#pragma once

#include <map>
#include <set>
#include <string>

#include "cards/Combination.h"
#include "kernel/Json.h"
#include "kernel/Object.h"
#include "player/gifts/records/GiftContracts.h"

namespace poker::server {

// What a player has done in all his hands.
struct Statistics {
    unsigned handsPlayed = 0;
    unsigned handsWon = 0;
    double biggestWin = 0;
    cards::Combination best; // of the hands that he didn't fold
};

// An account, remembered while the server runs.
struct Player : Object {
    std::string realm;
    std::string socialId;
    std::string globalUserId; // empty until "createUser"
    std::string sessionId;    // of the latest sign-in
    std::string replyQueue;   // where the latest session listens
    Json social;              // the social profile as the client sends it
    bool isAnonymous = false;
    int face = 0; // from 1; people bring their own photo
    Json ban;     // {banDate, banReason, banReasonTag} while banned

    std::map<int, double> balances{{0, 20000}, {2, 0}, {3, 15}, {5, 10}}; // by currency
    int experience = 0;
    int reputation = 0;
    int tutorialStep = 0;
    int respects = 0;
    int availableRespects = 5;
    std::map<std::string, double> achievements;         // counts by type
    std::map<std::pair<int, int>, int> collectionItems; // amounts by collection and item
    player::UserGiftsContract gifts;                    // newest first
    std::map<std::string, double> collectedBonuses;     // when, by name
    std::set<std::string> blackList;                    // global user ids
    Statistics statistics;

    double& chips() { return balances[0]; }
    std::string nickName() const { return social["nickName"].text(); }
};

// As the wire has dates; to the second.
std::string isoDate(double milliseconds);

struct World {
    Player& playerBySocialId(const std::string& realm, const std::string& socialId);
    Player* playerBySession(const std::string& sessionId);
    Player* playerByGlobalId(const std::string& globalUserId);

    std::map<std::string, Ref<Player>> players; // by realm and social id
    bool isUnderMaintenance = false;
};

} // namespace poker::server
