#include "ComputerPlayers.h"

#include <algorithm>

namespace poker::server {

namespace {

constexpr const char* NAMES[] = {
    "Marta", "Oleg",   "Lucia", "Henrik", "Ines",   "Tomas",  "Yuki",   "Pavel",  "Clara", "Mehmet",
    "Anika", "Bruno",  "Daria", "Felix",  "Greta",  "Hugo",   "Irina",  "Jonas",  "Katya", "Leon",
    "Mina",  "Nils",   "Olga",  "Pedro",  "Rosa",   "Stefan", "Tanya",  "Viktor", "Wanda", "Yana",
    "Zoran", "Alicia", "Boris", "Carmen", "Dmitri", "Elena",  "Goran",  "Hanna",  "Ivan",  "Jana",
    "Kemal", "Lena",   "Marco", "Nadia",  "Otto",   "Petra",  "Rafael", "Sofia",
};
constexpr const char* STYLES[] = {"*",       "*77",       "Lucky *",  "*_K",     "* 1985",  "Big *",
                                  "*the3rd", "Captain *", "just *",   "*.royal", "Sunny *", "*21",
                                  "Uncle *", "*_x",       "Silent *", "* B."};

std::string nickName(std::size_t number) {
    std::string name = STYLES[number / std::size(NAMES) % std::size(STYLES)];
    return name.replace(name.find('*'), 1, NAMES[number % std::size(NAMES)]);
}

} // namespace

Player& ComputerPlayers::create() {
    const std::size_t number = tempers_.size();
    const std::string id = "computer-" + std::to_string(number + 1);
    Player& player = world_.playerBySocialId("computer", id);
    player.globalUserId = id;
    player.social = Json::object({{"userIdSocial", id}, {"nickName", nickName(number)}});
    player.face = static_cast<int>(number) + 1;
    player.experience = static_cast<int>(random_() % 20000);
    tempers_.emplace(&player, Temper::random(random_));
    return player;
}

Player& ComputerPlayers::invite(Chips buyIn) {
    Player* player = nullptr;
    if (idle_.empty()) {
        player = &create();
    } else {
        std::swap(idle_[random_() % idle_.size()], idle_.back());
        player = idle_.back();
        idle_.pop_back();
    }
    // They never go home for lack of money.
    player->chips() = std::max(player->chips(), static_cast<double>(10 * buyIn));
    return *player;
}

const Temper* ComputerPlayers::temperOf(const Player& player) const {
    const auto temper = tempers_.find(&player);
    return temper == tempers_.end() ? nullptr : &temper->second;
}

} // namespace poker::server
