#include "Friendships.h"

#include <algorithm>

#include "GameServer.h"
#include "Progress.h"
#include "kernel/Error.h"
#include "operations/Operations.h"
#include "tables/CashDealer.h"

namespace poker::server {

namespace {

// As connection/providers/PokerUserProvider.h has them.
enum Push { ASKED = 7, ACCEPTED = 8, ENDED = 9, PROFILE_OPENED = 11, ONLINE = 17, TABLE = 20 };

Json nameOf(const Player& player) {
    return Json::object({{"globalUserId", player.globalUserId}, {"nickName", player.nickName()}});
}

} // namespace

Friendships::Friendships(GameServer& server) : server_(server) {
    rounds_->ticked.add(bind(this, &Friendships::live));
    rounds_->start();
}

void Friendships::after(double seconds, std::function<void()> work) {
    Loop::current().after(1000 * seconds, bind(this, std::move(work)));
}

void Friendships::tell(const Player& player, int key, const Json& body) const {
    if (!player.replyQueue.empty()) server_.push(player, "PokerUserProvider", key, body);
}

Player& Friendships::stranger() {
    Player& player = server_.tables->computers.meet();
    player.isAsleep = random_() % 2 == 0;
    return player;
}

std::vector<Player*> Friendships::seatedComputers() const {
    std::vector<Player*> seated;
    for (const Ref<CashDealer>& dealer : server_.tables->cash()) {
        for (int i = 0; i < dealer->kind.seats; ++i) {
            Player* const player = dealer->table().seat(i).player.get();
            if (player && isComputer(*player)) seated.push_back(player);
        }
    }
    return seated;
}

void Friendships::welcome(Player& player) {
    if (std::exchange(player.isWelcome, true)) return;
    constexpr std::size_t FRIENDS = 30, AT_TABLES = 8;
    std::vector<Player*> friends = seatedComputers();
    std::ranges::shuffle(friends, random_);
    friends.resize(std::min(friends.size(), AT_TABLES));
    while (friends.size() < FRIENDS)
        friends.push_back(&stranger());
    player.achievements["typeCompanySoul"] = FRIENDS; // without a reward
    for (Player* other : friends)
        befriend(player, *other);

    constexpr double HOUR = 3600'000;
    for (int i = 0; i < 3; ++i) {
        const Player& giver = *friends[static_cast<std::size_t>(10 * i)];
        const double given = Loop::current().wallTime() - (1 + 5 * i) * HOUR;
        player.gifts.presents.push_back({.id = i + 1,
                                         .presentId = 1 + 13 * i % giftKinds(),
                                         .senderId = giver.globalUserId,
                                         .nickname = giver.nickName(),
                                         .creationDate = isoDate(given),
                                         .displayTill = isoDate(given + 24 * HOUR)});
    }
    constexpr int FULL = 1; // to be exchanged
    for (int item = 1; item <= rewardOf(FULL).items; ++item)
        player.collectionItems[FULL][item] = 1;
    after(40, [this, &player] { ask(stranger(), player); });
    after(90, [this, &player, other = friends.back()] {
        if (hasPage(player)) open(*other, player);
    });
}

void Friendships::greet(Player& player) {
    for (const std::string& id : player.asked) { // the server may have ended before they answered
        if (Player* other = server_.world.playerByGlobalId(id)) considerAnswer(player, *other);
    }
    for (const auto& [key, other] : server_.world.players) {
        if (other->asked.contains(player.globalUserId)) tell(player, ASKED, avatarOf(server_, *other));
    }
    tellChanges();
}

void Friendships::befriend(Player& player, Player& other) {
    player.isKnown = other.isKnown = true;
    player.asked.erase(other.globalUserId);
    other.asked.erase(player.globalUserId);
    player.friends.insert(other.globalUserId);
    other.friends.insert(player.globalUserId);
    for (Player* each : {&player, &other})
        reach(*server_.tables, *each, "typeCompanySoul", static_cast<double>(each->friends.size()));
    tellChanges();
}

void Friendships::ask(Player& player, Player& other) {
    if (&player == &other) throw Error("nobody asks himself");
    // After a lost answer the player's client asks again.
    if (player.asked.contains(other.globalUserId)) return;
    if (player.friends.contains(other.globalUserId)) return tell(player, ACCEPTED, nameOf(other));
    if (other.asked.contains(player.globalUserId)) {
        befriend(player, other);
        tell(other, ACCEPTED, nameOf(player));
        return tell(player, ACCEPTED, nameOf(other));
    }
    player.isKnown = other.isKnown = true;
    player.asked.insert(other.globalUserId);
    tell(other, ASKED, avatarOf(server_, player));
    considerAnswer(player, other);
}

void Friendships::considerAnswer(Player& player, Player& other) {
    const bool isWilling = isComputer(other) && other.face % 3 != 0;
    if (!isWilling) return;
    after(3 + random_() % 4, [this, &player, &other] {
        if (!player.asked.contains(other.globalUserId)) return;
        accept(other, player);
        after(5, [this, &player, &other] { sitDown(other, player); });
    });
}

void Friendships::accept(Player& player, Player& asking) {
    if (player.friends.contains(asking.globalUserId)) return;
    if (!asking.asked.contains(player.globalUserId))
        throw Error(asking.globalUserId + " has not asked " + player.globalUserId);
    befriend(player, asking);
    tell(asking, ACCEPTED, nameOf(player));
}

void Friendships::decline(Player& player, Player& asking) {
    if (asking.asked.erase(player.globalUserId) > 0) tell(asking, ENDED, nameOf(player));
}

void Friendships::end(Player& player, Player& other) {
    const auto ended = player.friends.erase(other.globalUserId) + player.asked.erase(other.globalUserId) +
                       other.asked.erase(player.globalUserId);
    other.friends.erase(player.globalUserId);
    if (ended > 0) tell(other, ENDED, nameOf(player));
}

void Friendships::open(Player& player, Player& other) {
    player.isKnown = other.isKnown = true;
    player.openedUsers[other.globalUserId] = other.nickName();
    other.viewers[player.globalUserId] = player.nickName();
    tell(other, PROFILE_OPENED,
         Json::object({{"globalUserId", player.globalUserId}, {"nickname", player.nickName()}}));
}

void Friendships::invite(Player& player) {
    if (!isComputer(player)) return;
    after(5, [this, &player] {
        player.isAsleep = false;
        tellChanges();
    });
}

player::UserTableModel Friendships::placeOf(const Player& player) const {
    const Dealer* dealer = server_.tables->of(player);
    if (!dealer) return {.globalUserId = player.globalUserId};
    const table::TableContract table = dealer->contract();
    return {.globalUserId = player.globalUserId,
            .gameType = table.gameType,
            .tableId = table.id,
            .tableName = table.name,
            .minBlind = table.minBlind,
            .isVideo = table.video,
            .minDeposit = static_cast<double>(table.minDeposit)};
}

std::vector<Player*> Friendships::friendsOf(const Player& player) const {
    NameSet ids = player.friends;
    for (const std::string& id : player.socialFriends)
        ids.insert(id);
    std::vector<Player*> friends;
    for (const std::string& id : ids) {
        if (Player* other = server_.world.playerByGlobalId(id)) friends.push_back(other);
    }
    return friends;
}

void Friendships::tellChanges() {
    std::map<const Player*, Presence> present;
    for (const auto& [key, person] : server_.world.players) {
        if (person->replyQueue.empty()) continue;
        for (const Player* other : friendsOf(*person)) {
            const auto known = known_.find(other);
            const auto [now, isNew] = present.try_emplace(other);
            if (isNew) {
                const Dealer* dealer = server_.tables->of(*other);
                now->second = {isOnline(*other), dealer ? dealer->kind.id : 0};
            }
            if (known == known_.end()) continue;
            if (known->second.isOnline != now->second.isOnline)
                tell(*person, ONLINE,
                     Json::object(
                         {{"globalUserId", other->globalUserId}, {"isOnline", now->second.isOnline}}));
            if (known->second.tableId != now->second.tableId) tell(*person, TABLE, asJson(placeOf(*other)));
        }
    }
    known_ = std::move(present);
}

void Friendships::live() {
    for (const auto& [key, person] : server_.world.players) {
        if (person->replyQueue.empty() || person->friends.empty() || random_() % 3 > 0) continue;
        const auto friends = friendsOf(*person);
        Player& other = *friends[random_() % friends.size()];
        if (isComputer(other)) change(other, *person);
    }
    tellChanges();
}

void Friendships::change(Player& computer, const Player& person) {
    if (server_.tables->tourneyOf(computer)) return; // he has a place there, before the start, too
    if (Dealer* dealer = server_.tables->of(computer)) {
        if (dealer->hasPeople() || dealer->table().hand) return; // he stays with them, and plays to the end
        dealer->leave(computer);
        server_.tables->computers.dismiss(computer);
    } else if (computer.isAsleep || random_() % 3 == 0) {
        computer.isAsleep = !computer.isAsleep;
    } else {
        sitDown(computer, person);
    }
}

// Where his friend can follow him.
void Friendships::sitDown(Player& computer, const Player& person) {
    if (!server_.tables->isFree(computer)) return;
    for (int tries = 0; tries < 100; ++tries) {
        Dealer& dealer = server_.tables->byId(1 + static_cast<int>(random_() % TABLES));
        const Chips blind = dealer.kind.stakes.smallBlind;
        const bool isDear = blind > BLINDS[0] && static_cast<double>(200 * blind) > person.balances.at(0);
        if (isDear || dealer.kind.seats - dealer.table().playerCount() < 2) continue;
        server_.tables->computers.summon(computer, 200 * blind);
        dealer.reserve(dealer.table().freeSeat(), computer);
        dealer.sitDown(computer, 200 * blind);
        return tellChanges();
    }
}

} // namespace poker::server
