#include "ComputerPlayers.h"

#include <algorithm>
#include <iterator>

#include "Past.h"
#include "kernel/Loop.h"
#include "operations/Operations.h"

namespace poker::server {

namespace {

// Women and men take turns, as their pictures do (tools/packs/served.cpp).
constexpr const char* NAMES[] = {
    "Marta", "Oleg",  "Lucia",  "Henrik", "Ines",  "Tomas",  "Clara",  "Pavel",  "Anika", "Mehmet",
    "Daria", "Bruno", "Greta",  "Felix",  "Irina", "Hugo",   "Katya",  "Jonas",  "Mina",  "Leon",
    "Olga",  "Nils",  "Rosa",   "Pedro",  "Tanya", "Stefan", "Wanda",  "Viktor", "Yana",  "Zoran",
    "Elena", "Boris", "Carmen", "Dmitri", "Hanna", "Goran",  "Alicia", "Ivan",   "Jana",  "Kemal",
    "Lena",  "Marco", "Nadia",  "Otto",   "Petra", "Rafael", "Sofia",  "Yuki",
};
struct Style {
    const char* his;
    const char* hers = his;
};
constexpr Style STYLES[] = {{"*"},
                            {"*77"},
                            {"Lucky *"},
                            {"*_K"},
                            {"* 1985"},
                            {"Big *"},
                            {"*the3rd"},
                            {"Captain *"},
                            {"just *"},
                            {"*.royal"},
                            {"Sunny *"},
                            {"*21"},
                            {"Uncle *", "Aunt *"},
                            {"*_x"},
                            {"Константинопольский *", "Константинопольская *"},
                            {"* Çağlayanoğlu-Öztürk"}};

// Neighbours sit down together, so each has another style than the last.
std::string nickName(std::size_t number) {
    const std::size_t index = number % std::size(NAMES);
    const Style& style = STYLES[(number + number / std::size(NAMES)) % std::size(STYLES)];
    std::string name = index % 2 == 0 ? style.hers : style.his;
    return name.replace(name.find('*'), 1, NAMES[index]);
}

std::string idOf(std::size_t number) {
    return "computer-" + std::to_string(number + 1);
}

} // namespace

Player& ComputerPlayers::create() {
    const std::size_t number = tempers_.size();
    const std::string id = idOf(number);
    Player& player = world_.playerBySocialId(COMPUTER_REALM, id);
    std::mt19937_64 nature(number); // the same at each start
    tempers_.emplace(&player, Temper::random(nature));
    if (!player.globalUserId.empty()) return player; // known from an earlier one
    player.globalUserId = id;
    player.social = Json::object({{"userIdSocial", id}, {"nickName", nickName(number)}});
    player.face = static_cast<int>(number) + 1;
    player.experience = static_cast<int>(nature() % 20000);
    giveGifts(player, number);
    givePast(player);
    return player;
}

// Two of three have been given something, by those who came before them.
void ComputerPlayers::giveGifts(Player& player, std::size_t number) const {
    constexpr double HOUR = 3600'000;
    const double now = Loop::current().wallTime();
    for (std::size_t i = 1; i <= number % 3; ++i) {
        const std::size_t sender = number - i;
        const double given = now - static_cast<double>(i) * HOUR;
        player.gifts.presents.push_back({.id = static_cast<int>(3 * number + i),
                                         .presentId = static_cast<int>(5 * number + 11 * i) % giftKinds() + 1,
                                         .senderId = idOf(sender),
                                         .nickname = nickName(sender),
                                         .creationDate = isoDate(given),
                                         .displayTill = isoDate(given + 24 * HOUR)});
    }
}

Player& ComputerPlayers::invite(Chips buyIn) {
    std::vector<Player*> awake;
    std::ranges::copy_if(idle_, std::back_inserter(awake), [](const Player* one) { return !one->isAsleep; });
    Player& player = awake.empty() ? create() : *awake[random_() % awake.size()];
    summon(player, buyIn);
    return player;
}

Player& ComputerPlayers::meet() {
    Player& player = create();
    dismiss(player);
    return player;
}

void ComputerPlayers::recall() {
    int last = 0;
    for (const auto& [key, player] : world_.players)
        last = std::max(last, player->face);
    while (static_cast<int>(tempers_.size()) < last)
        meet();
}

void ComputerPlayers::summon(Player& player, Chips buyIn) {
    std::erase(idle_, &player);
    player.isAsleep = false;
    // They never go home for lack of money.
    player.chips() = std::max(player.chips(), static_cast<double>(10 * buyIn));
}

const Temper* ComputerPlayers::temperOf(const Player& player) const {
    const auto temper = tempers_.find(&player);
    return temper == tempers_.end() ? nullptr : &temper->second;
}

} // namespace poker::server
