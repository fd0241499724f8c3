#include <gtest/gtest.h>

#include <algorithm>
#include <random>
#include <set>

#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "game/view/TableView.h"
#include "game/view/chips/ChipsContainer.h"
#include "game/view/pots/BoardCardsComponent.h"
#include "profile/AvatarProgress.h"
#include "support/Company.h"
#include "tables/CashDealer.h"

using namespace poker;
using namespace keys;

namespace {

std::string joined(const std::vector<int>& cards) {
    std::string text;
    for (const int card : cards)
        text += " " + std::to_string(card);
    return text;
}

// What a person is told to do at the tables.
class Person {
public:
    explicit Person(PlayedProgram& game) : game_(game) {}
    static std::string obey(PlayedProgram& game, const std::string& order) {
        Person person(game);
        return ORDERS.at(order)(person);
    }

private:
    using Order = std::function<std::string(Person&)>;
    static const std::map<std::string, Order> ORDERS;

    std::string enter() {
        game_.tap(PLAY_NOW);
        game_.tap(BUY_IN);
        return table();
    }
    // Somebody else may be quicker to a chair.
    std::string sitDown() {
        while (!game_.find(BUY_IN)) {
            if (!game_.waitFor([this] { return game_.chair(); })) throw game_.failure("No chair is free");
            game_.tap(*game_.chair());
            game_.waitFor([this] { return game_.find(BUY_IN); }, 10);
        }
        game_.tap(BUY_IN);
        return table();
    }
    std::string turnPage(bool isForward) {
        const std::string before = table();
        game_.await(DRAWER); // nothing covers the table any more
        game_.turnPage(isForward);
        if (!game_.waitFor([&] { return model() && table() != before && game_.find(DRAWER); }))
            throw game_.failure("No other table comes");
        return table();
    }
    std::string raise() {
        game_.tap(RAISE);
        if (game_.waitFor([this] { return game_.find("ALL IN"); }, 2)) game_.tap(RAISE);
        return "done";
    }
    std::string tap(const char* what) {
        game_.tap(what);
        return "done";
    }

    Ref<game::PokerGameModel> model() { return game_.get<game::CurrentGame>()->get(); }
    std::string table() { return std::to_string(model()->table().id()); }
    std::string look();

    PlayedProgram& game_;
};

const std::map<std::string, Person::Order> Person::ORDERS{
    {"enter", &Person::enter},
    {"sit down", &Person::sitDown},
    {"next table", [](Person& person) { return person.turnPage(true); }},
    {"last table", [](Person& person) { return person.turnPage(false); }},
    {"look", &Person::look},
    {"call", [](Person& person) { return person.tap(CALL); }},
    {"fold", [](Person& person) { return person.tap(FOLD); }},
    {"raise", &Person::raise},
    {"show", [](Person& person) { return person.tap("show_button_type"); }},
    {"muck", [](Person& person) { return person.tap("muck_button_type"); }},
    {"come back", [](Person& person) { return person.tap("view.backFromAway"); }},
};

// All that he sees of the hand, and every card that his client knows, also where it doesn't show.
std::string Person::look() {
    const auto text = [](auto labels) { return labels.empty() ? "" : labels[0]->text(); };
    const auto tables = game_.all<game::TableView>(game_.stage());
    if (tables.size() != 1) return std::to_string(tables.size()) + " tables";
    const game::TableView& table = *tables[0];
    std::string seen = "board";
    for (const Ref<game::Card>& card : table.board().cards())
        seen += " " + std::to_string(card->value());
    seen += "\npots";
    for (int pot = 0; const auto stack = table.chips()->getBankStackByIndex(pot); ++pot) {
        if (const std::string amount = text(game_.all<Label>(*stack)); !amount.empty()) seen += " " + amount;
    }
    for (const Ref<game::PlaceView>& seat : table.seats()) {
        const auto headers = game_.all<profile::Header>(*seat);
        if (headers.empty()) continue;
        const int index = seat->index();
        seen += "\nseat " + std::to_string(index) + ": " +
                text(game_.all<profile::CurrencyContainer>(*headers[0])) + ", bet " +
                text(game_.all<Label>(*table.chips()->getPlayerStackByIndex(index)));
        if (!game_.all<profile::AvatarProgress>(*seat).empty()) seen += ", on turn";
        std::set<int> known;
        for (const auto* cards : {&seat->pocket().pocketCards(), &seat->pocket().openCards()}) {
            for (const Ref<game::Card>& card : *cards)
                known.insert(card->value());
        }
        const auto player = model()->players().getPlayerByIndex(index);
        if (player) known.insert(player->cards().begin(), player->cards().end());
        known.erase(-1);
        seen += ", cards" + joined({known.begin(), known.end()});
    }
    return seen;
}

struct SharedTable : testing::Test, Company {
    SharedTable() : Company(&Person::obey) {
        for (const Guest& guest : guests)
            pay(*guest.player);
    }

    // For all that he may lose.
    void pay(server::Player& account) {
        account.chips() += 1'000'000;
        server->tables->tellAccount(account);
    }
    // To page through. What the server finds by itself depends on the open table, and may leave out where
    // the others are.
    void offerThreeTables() {
        std::vector<table::TableContract> tables;
        for (const auto& dealer : server->tables->cash()) {
            const server::TableKind& kind = dealer->kind;
            if (kind.seats == 9 && !kind.isFast && !kind.isVideo && tables.size() < 3)
                tables.push_back(dealer->contract());
        }
        server->play({.method = "takeLookLikeTables",
                      .times = -1,
                      .body = asJson(table::TablesContract{std::move(tables)})});
    }

    // What he should see. Of other people's cards that is only what they have shown.
    std::string truth(const server::Dealer& dealer, const Guest& viewer) const {
        const controls::ShiftingTextFieldDefaultFormatter stack(true, true), bet(false, true);
        const server::Table& table = dealer.table();
        const server::Hand& hand = *table.hand;
        std::string seen = "board" + joined(hand.board()) + "\npots";
        for (const server::Pot& pot : hand.pots())
            seen += " " + bet.format(static_cast<double>(pot.amount));
        for (int i = 0; i < table.seatCount(); ++i) {
            const server::Seat& seat = table.seat(i);
            if (!seat.player || seat.isReserved) continue;
            const server::Hand::Place& place = hand.place(i);
            seen += "\nseat " + std::to_string(i) + ": " + stack.format(static_cast<double>(seat.stack)) +
                    ", bet " + bet.format(static_cast<double>(place.bet));
            if (hand.turn() == i) seen += ", on turn";
            seen += ", cards";
            if (!place.isDealtIn) continue;
            std::vector<int> cards(hand.cardsOf(i).begin(), hand.cardsOf(i).end());
            std::sort(cards.begin(), cards.end());
            if (seat.player.get() == viewer.player || place.action == server::Action::SHOW)
                seen += joined(cards);
        }
        return seen;
    }
    void expectSameHand(const server::Dealer& dealer) {
        for (const Guest& guest : guests) {
            if (server->tables->of(*guest.player) != &dealer) continue;
            std::string seen;
            const auto isRight = [&] { return (seen = tell(guest, "look")) == truth(dealer, guest); };
            waitFor(isRight, 4);
            EXPECT_EQ(seen, truth(dealer, guest)) << guest.player->nickName();
        }
    }

    // Wherever one of the people is on turn, all who sit there look, and he acts.
    void playHands(unsigned count) {
        const auto played = [this] {
            unsigned least = UINT_MAX;
            for (const Guest& guest : guests)
                least = std::min(least, guest.player->statistics.handsPlayed);
            return least;
        };
        for (const unsigned end = played() + count; played() < end;) {
            const Guest* next = nullptr;
            const auto isAsked = [&] {
                for (const Guest& guest : guests) {
                    if (!seatOf(guest)) throw Error(guest.player->nickName() + " has no seat");
                    if (isOnTurn(guest) || seatOf(guest)->isAway) next = &guest;
                }
                return next != nullptr;
            };
            if (!waitFor(isAsked, 120)) throw Error("Nobody is on turn");
            if (seatOf(*next)->isAway) { // others took their time
                tell(*next, "come back");
                waitFor([&] { return !seatOf(*next)->isAway; }, 10);
                continue;
            }
            if (next->player->chips() < 1'000'000) pay(*next->player);
            const server::Dealer& dealer = *server->tables->of(*next->player);
            expectSameHand(dealer);
            tell(*next, chooseAction(dealer));
            if (!waitFor([&] { return !isOnTurn(*next); }, 10)) throw Error("The server hears nothing");
        }
    }
    void sitDown() {
        for (const Guest& guest : guests) {
            do {
                tell(guest, "sit down");
            } while (!waitFor([&] { return seatOf(guest) && !seatOf(guest)->isReserved; }, 20));
        }
    }
    const server::Seat* seatOf(const Guest& guest) const {
        const server::Dealer* dealer = server->tables->of(*guest.player);
        return dealer ? &dealer->table().seat(dealer->seatOf(*guest.player)) : nullptr;
    }
    bool isOnTurn(const Guest& guest) const {
        const server::Dealer* dealer = server->tables->of(*guest.player);
        return dealer && dealer->table().hand && dealer->table().hand->turn() >= 0 &&
               dealer->table().hand->turn() == dealer->seatOf(*guest.player);
    }
    std::string chooseAction(const server::Dealer& dealer) {
        const server::Hand& hand = *dealer.table().hand;
        if (hand.round() == server::Round::SHOWDOWN) return random() % 2 ? "show" : "muck";
        const unsigned mood = random() % 8;
        return mood == 0 ? "fold" : mood < 3 && hand.choice().raise > 0 ? "raise" : "call";
    }

    std::mt19937 random{1};
};

// HANDS=40 makes it a long evening.
TEST_F(SharedTable, allSeeTheSameHandAndOnlyTheirOwnCards) {
    const char* hands = std::getenv("HANDS");
    const unsigned count = hands ? static_cast<unsigned>(std::atoi(hands)) : 1;
    offerThreeTables();
    tellAll("enter");
    // Each goes further than the one before, and comes back by one table.
    std::array<std::string, 3> tables = tellAll("next table");
    for (std::size_t i = 0; i < guests.size(); ++i) {
        std::string last;
        for (std::size_t page = 0; page <= i; ++page)
            last = std::exchange(tables[i], tell(guests[i], "next table"));
        EXPECT_EQ(tables[i] = tell(guests[i], "last table"), last);
    }
    EXPECT_EQ(std::set(tables.begin(), tables.end()).size(), 3U);
    sitDown();
    playHands(count);

    const std::string meeting = tables[1];
    tables = tellAll("last table");
    for (std::size_t i = 0; i < guests.size(); ++i) {
        while (tables[i] != meeting)
            tables[i] = tell(guests[i], "next table");
    }
    sitDown();
    playHands(count);
    for (const std::string& errors : tellAll("errors"))
        EXPECT_EQ(errors, "errors: ");
}

} // namespace
