/*
 * Keeps the world as one JSON text: load turns the file into a World, and save writes one back,
 * with SavedWorld as the common shape. Accounts in the older form are converted before they are
 * read. Not all is kept: what was said at tables and computer players nobody knows are left out.
 */
#include "PlayerFile.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "kernel/Error.h"
#include "kernel/Number.h"

namespace poker::server {

namespace {

struct SavedWorld {
    std::vector<Account> players;
    NameSet payments;
    std::vector<NetworkPerson> networkPeople;
    std::vector<chat::ChatMessageContract> conversations;
    RECORD_FIELDS(SavedWorld, players, payments, networkPeople, conversations)
};

// Older files have lists of balances and bonuses, and little else.
Json renewed(const Json& saved) {
    // Only the older form has an array here, so newer accounts pass unchanged.
    if (!saved["balances"].isArray()) return saved;
    Json account = saved;
    account.set("social",
                Json::object({{"userIdSocial", saved["socialId"]}, {"nickName", saved["nickName"]}}));
    // A list of entries becomes an object by name: currency "a" with amount 5 turns into {"a": 5}.
    Json balances = Json::object();
    for (const Json& balance : saved["balances"].items())
        balances.set(std::string(balance["currency"].text()), balance["amount"]);
    account.set("balances", balances);
    Json bonuses = Json::object();
    for (const Json& bonus : saved["bonuses"].items())
        bonuses.set(std::string(bonus["name"].text()), bonus["time"]);
    account.set("collectedBonuses", bonuses);
    return account;
}

World read(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    std::ostringstream content;
    // Streaming an empty file sets the fail bit, so this catches both cases.
    if (!file || !(content << file.rdbuf())) throw Error("it can't be opened, or is empty");
    Json saved = parseJson(content.str());
    if (!saved["players"].isArray()) throw Error("it has no players");
    Json::Array accounts;
    for (const Json& account : saved["players"].items())
        accounts.push_back(renewed(account));
    saved.set("players", accounts);
    const auto known = fromJson<SavedWorld>(saved);
    World world;
    // Assigns only the Account part; whatever else a Player has stays as the world has set it up.
    for (const Account& account : known.players)
        static_cast<Account&>(world.playerBySocialId(account.realm, account.socialId)) = account;
    world.payments = known.payments;
    world.networkPeople = known.networkPeople;
    for (const auto& message : known.conversations)
        world.said.push_back({.message = message});
    return world;
}

} // namespace

World PlayerFile::load() const {
    if (path_.empty() || !std::filesystem::exists(path_)) return {}; // the first start
    try {
        return read(path_);
    } catch (const Error& error) {
        // Kept for whoever wants to mend it: a new one takes its place.
        std::string kept = path_ + ".damaged";
        // Earlier damaged files aren't overwritten: after ".damaged" come ".damaged2" and
        // ".damaged3".
        for (int i = 2; std::filesystem::exists(kept); ++i)
            kept = path_ + ".damaged" + std::to_string(i);
        // Must happen before the empty world is returned, as the next save would replace the file.
        std::filesystem::rename(path_, kept);
        std::fprintf(stderr, "[server] %s can't be read, and is kept as %s: %s\n", path_.c_str(),
                     kept.c_str(), error.what());
        return {};
    }
}

void PlayerFile::save(const World& world, const Tables& tables) {
    if (path_.empty()) return;
    SavedWorld known{.payments = world.payments, .networkPeople = world.networkPeople};
    for (const ChatLine& line : world.said) {
        if (line.tableId == 0) known.conversations.push_back(line.message);
    }
    for (const auto& [key, player] : world.players) {
        if (player->globalUserId.empty() || (isComputer(*player) && !player->isKnown)) continue;
        known.players.push_back(*player);
        // The tables know the current amount, so it replaces the one in the copy; the player
        // himself isn't changed.
        known.players.back().chips() = tables.chipsOf(*player);
    }
    std::string text = toJson(known);
    // Nothing is written if the text is the same as at the last successful save.
    if (text == saved_) return;
    const std::filesystem::path target(path_);
    std::filesystem::create_directories(target.parent_path());
    // Whoever ends the server at this moment leaves the old file or the new one.
    const std::filesystem::path draft = path_ + ".new";
    std::ofstream file(draft, std::ios::binary);
    file << text;
    // Closed before the check, since a full disk may show only when the buffer is written out.
    file.close();
    if (!file) throw Error("The players can't be written to " + path_);
    std::filesystem::rename(draft, target);
    // Remembered only after the rename, so a save that failed is tried again next time.
    saved_ = std::move(text);
}

} // namespace poker::server
