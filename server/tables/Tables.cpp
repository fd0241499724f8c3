#include "Tables.h"

#include <algorithm>

#include "connection/records/VideoTableStatusContract.h"
#include "kernel/Error.h"

namespace poker::server {

namespace {

constexpr const char* NAMES[] = {
    "Lisbon",     "Kyoto",    "Havana",       "Verona",     "Tallinn",  "Cairo",     "Quito",     "Bergen",
    "Samarkand",  "Dublin",   "Granada",      "Riga",       "Macau",    "Nairobi",   "Vienna",    "Osaka",
    "Bruges",     "Cusco",    "Porto",        "Tbilisi",    "Malmo",    "Seville",   "Hanoi",     "Geneva",
    "Izmir",      "Krakow",   "Zanzibar",     "Florence",   "Odense",   "Lima",      "Split",     "Busan",
    "Toledo",     "Bergamo",  "Tunis",        "Vilnius",    "Kingston", "Ghent",     "Ravenna",   "Salvador",
    "Baku",       "Galway",   "Penang",       "Leipzig",    "Merida",   "Turku",     "Corfu",     "Muscat",
    "Lyon",       "Sapporo",  "Graz",         "Cadiz",      "Yerevan",  "Bilbao",    "Hobart",    "Trieste",
    "Amman",      "Uppsala",  "Nice",         "Valparaiso", "Basel",    "Dakar",     "Antwerp",   "Palermo",
    "Jaipur",     "Aarhus",   "Sintra",       "Cartagena",  "Bath",     "Tangier",   "Zagreb",    "Manila",
    "Siena",      "Halifax",  "Petra",        "Bremen",     "Fez",      "Montreux",  "Luang",     "Cork",
    "Salzburg",   "Mombasa",  "Utrecht",      "Savannah",   "Kotor",    "Oaxaca",    "Tromso",    "Rhodes",
    "Delft",      "Santiago", "Monaco",       "Singapore",  "Biarritz", "Marrakesh", "Santorini", "Dubai",
    "Las Palmas", "Capri",    "Saint-Tropez",
};

// As the client finds it: the lowest room has two stakes, the others three.
const char* roomOf(std::size_t level) {
    constexpr const char* ROOMS[] = {"SMALL", "MIDDLE", "BIG", "HIGH"};
    return ROOMS[std::min(level + 1, BLINDS.size()) / 3];
}

enum class Style { ORDINARY, FAST, VIDEO };

} // namespace

Tables::Tables(World& world, const TableSettings& wishes)
    : settings(wishes), computers(world, wishes.seed), random_(wishes.seed) {
    for (const bool isOmaha : {false, true}) {
        std::size_t name = 0;
        for (std::size_t level = 0; level < BLINDS.size(); ++level) {
            for (const int seats : {9, 5, 2}) {
                for (const Style style : {Style::ORDINARY, Style::FAST, Style::VIDEO}) {
                    dealers_.push_back(make<Dealer>(*this,
                                                    TableKind{.id = static_cast<int>(dealers_.size()) + 1,
                                                              .name = NAMES[name++],
                                                              .stakes = {isOmaha, BLINDS[level]},
                                                              .seats = seats,
                                                              .isFast = style == Style::FAST,
                                                              .isVideo = style == Style::VIDEO,
                                                              .room = roomOf(level)},
                                                    random_()));
                }
            }
        }
    }
}

Dealer& Tables::byId(int id) const {
    if (id < 1 || id > static_cast<int>(dealers_.size())) throw Error("no table " + std::to_string(id));
    return *dealers_[static_cast<std::size_t>(id - 1)];
}

Dealer* Tables::of(const Player& player) const {
    Dealer* found = nullptr;
    for (const auto& dealer : dealers_) {
        if (dealer->seatOf(player) < 0) continue;
        const auto looks = looking_.find(&player);
        if (!found || (looks != looking_.end() && looks->second[0] == dealer.get())) found = dealer.get();
    }
    return found;
}

void Tables::look(const Player& player, Dealer& dealer) {
    auto& looks = looking_[&player];
    if (looks[0] != &dealer) looks = {&dealer, looks[0]};
    dealer.wake();
}

bool Tables::isWatched(const Dealer& dealer) const {
    return dealer.hasPeople() || std::any_of(looking_.begin(), looking_.end(), [&](const auto& entry) {
               const auto& [player, looks] = entry;
               return !player->sessionId.empty() && (looks[0] == &dealer || looks[1] == &dealer);
           });
}

void Tables::tellAccount(const Player& player) const {
    constexpr int CURRENCY_UPDATE = 2;
    tell(player, "PokerUserProvider", CURRENCY_UPDATE,
         Json::object({{"currencyId", 0}, {"amount", player.balances.at(0)}}));
}

void Tables::tellWebCamLobby(const table::TableContract& record) const {
    constexpr int LOBBY_TABLES = 39;
    tell("LobbyTables", "PokerUserProvider", LOBBY_TABLES,
         connection::VideoTableStatusContract{.tableId = record.id,
                                              .isEmpty = record.usersCount == 0,
                                              .minBlind = static_cast<double>(record.minBlind)});
}

} // namespace poker::server
