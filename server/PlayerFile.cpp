#include "PlayerFile.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "kernel/Error.h"
#include "kernel/Record.h"

namespace poker::server {

namespace {

struct Balance {
    int currency = 0;
    double amount = 0;
    RECORD_FIELDS(Balance, currency, amount)
};
struct CollectedBonus {
    Text name;
    double time = 0;
    RECORD_FIELDS(CollectedBonus, name, time)
};
struct SavedPlayer {
    Text realm;
    Text socialId;
    Text globalUserId;
    Text nickName;
    Text chosenNickName; // in place of the one that each sign-in brings
    bool isAnonymous = false;
    List<Balance> balances;
    List<CollectedBonus> bonuses;
    RECORD_FIELDS(SavedPlayer, realm, socialId, globalUserId, nickName, chosenNickName, isAnonymous, balances,
                  bonuses)
};
struct SavedPlayers {
    List<SavedPlayer> players;
    RECORD_FIELDS(SavedPlayers, players)
};

} // namespace

std::vector<Ref<Player>> loadPlayers(World& world, const std::string& path) {
    std::vector<Ref<Player>> players;
    std::ifstream file(path, std::ios::binary);
    if (!file) return players; // the first start
    std::ostringstream content;
    content << file.rdbuf();
    try {
        for (const SavedPlayer& saved : fromJson<SavedPlayers>(content.str()).players) {
            Player& player = world.playerBySocialId(saved.realm, saved.socialId);
            player.globalUserId = saved.globalUserId;
            player.social = Json::object({{"userIdSocial", saved.socialId}, {"nickName", saved.nickName}});
            player.chosenNickName = std::string(saved.chosenNickName);
            player.isAnonymous = saved.isAnonymous;
            for (const Balance& balance : saved.balances)
                player.balances[balance.currency] = balance.amount;
            for (const CollectedBonus& bonus : saved.bonuses)
                player.collectedBonuses[std::string(bonus.name)] = bonus.time;
            players.emplace_back(&player);
        }
    } catch (const Error& error) {
        // Kept for whoever wants to mend it: the next end writes a new one.
        std::filesystem::rename(path, path + ".damaged");
        std::fprintf(stderr, "[server] %s can't be read: %s\n", path.c_str(), error.what());
    }
    return players;
}

void savePlayers(const Tables& tables, const World& world, const std::string& path) {
    std::vector<SavedPlayer> players;
    for (const auto& [key, player] : world.players) {
        if (tables.computers.temperOf(*player) || player->globalUserId.empty()) continue;
        std::vector<Balance> balances;
        for (const auto& [currency, amount] : player->balances)
            balances.push_back({currency, currency == 0 ? tables.chipsOf(*player) : amount});
        std::vector<CollectedBonus> bonuses;
        for (const auto& [name, time] : player->collectedBonuses)
            bonuses.push_back({name, time});
        players.push_back({player->realm, player->socialId, player->globalUserId, player->nickName(),
                           player->chosenNickName, player->isAnonymous, balances, bonuses});
    }
    const std::filesystem::path target(path);
    std::filesystem::create_directories(target.parent_path());
    const std::filesystem::path draft = path + ".new";
    std::ofstream file(draft, std::ios::binary);
    file << toJson(SavedPlayers{players});
    file.close();
    if (!file) throw Error("The players can't be written to " + path);
    std::filesystem::rename(draft, target);
}

} // namespace poker::server
