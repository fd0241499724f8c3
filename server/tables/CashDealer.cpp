#include "CashDealer.h"

#include <algorithm>

#include "Tables.h"

namespace poker::server {

namespace {

constexpr double SECOND = 1000;
constexpr double RESERVATION = 20 * SECOND;
constexpr double PATIENCE = 240 * SECOND;

} // namespace

CashDealer::CashDealer(Tables& tables, TableKind description, std::uint64_t seed)
    : Dealer(tables, std::move(description), table_), table_(kind.stakes, kind.seats, seed) {
    for (int company = kind.seats / 2 + static_cast<int>(seed % static_cast<unsigned>(kind.seats / 2));
         company > 0; --company)
        seatComputer();
    table_.onAccount = [this](const Player& player) { tables_.tellAccount(player); };
}

table::TableContract CashDealer::contract() const {
    Chips chips = 0;
    for (int i = 0; i < kind.seats; ++i)
        chips += table_.seat(i).stack;
    const int players = table_.playerCount();
    return {.id = kind.id,
            .minBlind = static_cast<int>(kind.stakes.smallBlind),
            .minDeposit = static_cast<int>(kind.buyIn),
            .pokerType = kind.pokerType(),
            .gameType = kind.gameType(),
            .fast = kind.isFast,
            .video = kind.isVideo,
            .usersCount = players,
            .placesCount = kind.seats,
            .name = kind.name,
            .averageStack = players ? static_cast<double>(chips / players) : 0};
}

void CashDealer::tellLists() const {
    const table::TableContract record = contract();
    tables_.tellLists(kind, record);
    if (kind.isVideo) tables_.tellWebCamLobby(record);
}

bool CashDealer::prepareHand() {
    if (!tables_.isWatched(*this)) return false;
    for (int i = 0; i < kind.seats; ++i) {
        if (hadHisTime_[static_cast<std::size_t>(i)] && isOpponentMissing()) freeSeat(i);
    }
    changeCompany();
    return true;
}

// A person has chips, and nobody can sit down to play with him.
bool CashDealer::isOpponentMissing() const {
    if (table_.canStart() || table_.freeSeat() >= 0) return false;
    for (int i = 0; i < kind.seats; ++i) {
        if (table_.seat(i).canPlay() && !isComputer(*table_.seat(i).player)) return true;
    }
    return false;
}

void CashDealer::endHand(const SeatSet& players) {
    table_.endHand();
    for (int i = 0; i < kind.seats; ++i) {
        if (!players[static_cast<std::size_t>(i)]) continue;
        tellSeat(i);
        onSeat(i);
    }
    tellLists();
}

void CashDealer::reserve(int index, Player& player) {
    if (const int old = seatOf(player); old >= 0 && old != index && table_.seat(old).isReserved)
        freeSeat(old);
    table_.reserve(index, player);
    tellSeat(index);
    onSeat(index);
    tellLists();
}

void CashDealer::sitDown(Player& player, Chips amount) {
    const int index = seatOfMember(player);
    table_.sitDown(index, amount);
    tellSeat(index);
    onSeat(index);
    wake();
}

void CashDealer::buy(Player& player, Chips amount) {
    const int index = seatOfMember(player);
    table_.buy(index, amount);
    tellSeat(index);
    onSeat(index);
    wake();
}

void CashDealer::leave(Player& player) {
    if (const int index = seatOf(player); index >= 0) freeSeat(index);
}

void CashDealer::setAway(Player& player, bool isAway) {
    if (!isAway) table_.stay(player);
    Dealer::setAway(player, isAway);
}

void CashDealer::onSeat(int index) {
    const auto end = [](Ref<Registration>& limit) {
        if (limit) std::exchange(limit, nullptr)->remove();
    };
    const Seat& seat = table_.seat(index);
    Ref<Registration>& limit = limits_[static_cast<std::size_t>(index)];
    end(limit);
    if (seat.isReserved || seat.isAway)
        limit = Loop::current().after(seat.isReserved ? RESERVATION : PATIENCE,
                                      bind(this, [this, index] { freeSeat(index); }));

    // The time to get chips goes on, whether he sits out or comes back.
    const bool isPlayedFor = table_.hand && table_.hand->place(index).isDealtIn;
    const bool needsChips = !seat.isFree() && !seat.isReserved && seat.stack == 0 && !isPlayedFor;
    Ref<Registration>& chipLimit = chipLimits_[static_cast<std::size_t>(index)];
    if (!needsChips) {
        end(chipLimit);
        hadHisTime_.reset(static_cast<std::size_t>(index));
    } else if (!chipLimit) {
        awaitChips(index);
    }
}

void CashDealer::awaitChips(int index) {
    chipLimits_[static_cast<std::size_t>(index)] =
        Loop::current().after(PATIENCE, bind(this, [this, index] {
                                  if (!isOnline(*table_.seat(index).player)) return freeSeat(index);
                                  // A player without chips may go on looking for more, but nobody has to wait
                                  // for him.
                                  hadHisTime_.set(static_cast<std::size_t>(index));
                                  awaitChips(index);
                                  wake();
                              }));
}

std::vector<int> CashDealer::computers() const {
    std::vector<int> found;
    for (int i = 0; i < kind.seats; ++i) {
        const Seat& seat = table_.seat(i);
        if (!seat.isFree() && isComputer(*seat.player)) found.push_back(i);
    }
    return found;
}

// Computer players come and go between hands. They leave a seat free, unless somebody would sit alone.
void CashDealer::changeCompany() {
    for (const int i : computers()) {
        const Seat& seat = table_.seat(i);
        const bool isShort = seat.stack < 10 * kind.stakes.bigBlind();
        if (isShort && tables_.happens(0.7) && seat.player->chips() >= static_cast<double>(kind.buyIn)) {
            table_.buy(i, kind.buyIn);
            tellSeat(i);
        } else if (isShort || tables_.happens(0.01)) {
            dismiss(i);
        }
    }
    makeRoom();
    const auto free = [this] { return kind.seats - table_.playerCount(); };
    const bool isRoomKept = Loop::current().time() < roomUntil_;
    while (!table_.canStart() && (free() > 1 || (free() == 1 && hasPeople() && !isRoomKept)))
        seatComputer();
    if (free() > 1 && tables_.happens(0.15)) seatComputer();
}

// The last seat that no person has goes to a computer player, but first, for a moment, to whoever looks on:
// else two people could never meet at a table for two.
void CashDealer::makeRoom() {
    std::erase_if(visitors_, [this](const Player* one) { return seatOf(*one) >= 0 || !isOnline(*one); });
    const std::vector<int> company = computers();
    const int people = table_.playerCount() - static_cast<int>(company.size());
    const bool isLast = people == kind.seats - 1;
    if (isLast && !visitors_.empty()) {
        visitors_.clear(); // once a visit
        roomUntil_ = Loop::current().time() + RESERVATION;
        Loop::current().after(RESERVATION, bind(this, &CashDealer::wake));
    }
    const bool isRoomKept = Loop::current().time() < roomUntil_;
    if (table_.freeSeat() < 0 && company.size() > (isRoomKept ? 0 : 1))
        dismiss(company[tables_.random(company.size())]);
}

void CashDealer::stroll() {
    if (table_.hand || tables_.isWatched(*this)) return;
    const std::vector<int> company = computers();
    if (company.empty() || (kind.seats - table_.playerCount() > 1 && tables_.happens(0.5))) {
        seatComputer();
        tellLists();
    } else {
        dismiss(company[tables_.random(company.size())]);
    }
}

void CashDealer::dismiss(int index) {
    const Ref<Player> player = table_.seat(index).player;
    freeSeat(index);
    tables_.computers.dismiss(*player);
}

void CashDealer::seatComputer() {
    std::vector<int> free;
    for (int i = 0; i < kind.seats; ++i) {
        if (table_.seat(i).isFree()) free.push_back(i);
    }
    const int index = free[tables_.random(free.size())];
    const Chips bigBlind = kind.stakes.bigBlind();
    const auto buyIn = static_cast<Chips>(tables_.random(40, 150)) * bigBlind;
    table_.reserve(index, tables_.computers.invite(buyIn));
    table_.sitDown(index, buyIn);
    tellSeat(index);
}

} // namespace poker::server
