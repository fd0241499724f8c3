#include "World.h"

#include <cstdio>
#include <ctime>
#include <random>

#include "kernel/Error.h"
#include "kernel/Loop.h"

namespace poker::server {

void DayCount::add(double amount, int daysAgo) {
    constexpr int YEAR = 365;
    const int today = dayOf(Loop::current().wallTime());
    amounts[today - daysAgo] += amount;
    amounts.erase(amounts.begin(), amounts.upper_bound(today - YEAR));
}

double DayCount::sum(int days) const {
    double sum = 0;
    for (auto day = amounts.upper_bound(dayOf(Loop::current().wallTime()) - days); day != amounts.end();
         ++day)
        sum += day->second;
    return sum;
}

Player& World::playerBySocialId(const std::string& realm, const std::string& socialId) {
    Ref<Player>& player = players[realm + "/" + socialId];
    if (!player) {
        player = make<Player>();
        player->realm = realm;
        player->socialId = socialId;
    }
    return *player;
}

void World::moveAccount(const std::string& realm, const std::string& oldId, const std::string& newId) {
    if (players.contains(realm + "/" + newId)) return;
    auto account = players.extract(realm + "/" + oldId);
    if (account.empty()) return;
    account.key() = realm + "/" + newId;
    account.mapped()->socialId = newId;
    players.insert(std::move(account));
}

Player* World::playerBySession(const std::string& sessionId) {
    for (const auto& [key, player] : players) {
        if (!sessionId.empty() && player->sessionId == sessionId) return player.get();
    }
    return nullptr;
}

Player* World::playerByGlobalId(const std::string& globalUserId) {
    for (const auto& [key, player] : players) {
        if (!globalUserId.empty() && player->globalUserId == globalUserId) return player.get();
    }
    return nullptr;
}

Player& World::playerNamed(const std::string& name) {
    for (const auto& [key, player] : players) {
        if (!name.empty() && (player->nickName() == name || player->globalUserId == name)) return *player;
    }
    throw Error("no player " + name);
}

Ban Account::banFrom(const std::string& what) const {
    const auto ban = bans.find(what);
    return ban == bans.end() || ban->second.end <= Loop::current().wallTime() ? Ban() : ban->second;
}

bool isComputer(const Player& player) {
    return player.realm == COMPUTER_REALM;
}

bool isOnline(const Player& player) {
    constexpr double SILENCE = 30'000; // several times as long as a client's pause between two requests
    if (isComputer(player)) return !player.isAsleep;
    const bool isSilent = Loop::current().time() - player.lastRequest > SILENCE;
    return !player.sessionId.empty() && !isSilent;
}

std::string isoDate(double milliseconds) {
    const auto seconds = static_cast<std::time_t>(milliseconds / 1000);
    std::tm calendar{};
    gmtime_r(&seconds, &calendar);
    char text[32];
    std::strftime(text, sizeof text, "%Y%m%dT%H%M%SZ", &calendar);
    return text;
}

int dayOf(double milliseconds) {
    const auto seconds = static_cast<std::time_t>(milliseconds / 1000);
    std::tm calendar{};
    localtime_r(&seconds, &calendar);
    return static_cast<int>(timegm(&calendar) / (24 * 3600));
}

std::string joined(std::span<const int> numbers) {
    std::string text;
    for (const int number : numbers)
        text += (text.empty() ? "" : ",") + std::to_string(number);
    return text;
}

std::string randomName() {
    std::random_device random;
    char name[17];
    std::snprintf(name, sizeof name, "%08x%08x", random(), random());
    return name;
}

} // namespace poker::server
