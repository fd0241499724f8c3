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
    givePast(player);
    return player;
}

void ComputerPlayers::giveGifts(Player& player) const {
    constexpr double HOUR = 3600'000;
    const double now = Loop::current().wallTime();
    const int number = player.face - 1;
    if (!isComputer(player) || std::ranges::any_of(player.gifts.presents, isShown)) return;
    for (int i = number % 3; i > 0; --i) {
        const auto sender = static_cast<std::size_t>(number - i);
        const double given = now - i * HOUR;
        player::UserGiftItemContract gift{.presentId = (5 * number + 11 * i + dayOf(now)) % giftKinds() + 1,
                                          .senderId = idOf(sender),
                                          .nickname = nickName(sender),
                                          .creationDate = isoDate(given),
                                          .displayTill = isoDate(given + 24 * HOUR)};
        addGift(player, gift);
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
    // Nobody stays at home for lack of money: he has a loan.
    const auto needed = static_cast<double>(10 * buyIn);
    if (player.chips() >= needed) return;
    savings_.try_emplace(&player, player.chips());
    player.chips() = needed;
}

// What he has won or lost with a loan isn't his.
void ComputerPlayers::dismiss(Player& player) {
    if (!isComputer(player)) return;
    if (const auto savings = savings_.extract(&player)) player.chips() = savings.mapped();
    idle_.push_back(&player);
}

std::optional<double> ComputerPlayers::savingsOf(const Player& player) const {
    const auto savings = savings_.find(&player);
    return savings == savings_.end() ? std::nullopt : std::optional(savings->second);
}

const Temper* ComputerPlayers::temperOf(const Player& player) const {
    const auto temper = tempers_.find(&player);
    return temper == tempers_.end() ? nullptr : &temper->second;
}

} // namespace poker::server
