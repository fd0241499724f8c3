#pragma once

#include "Dealer.h"
#include "poker/TourneyPlay.h"
#include "table/records/TourneyContracts.h"

namespace poker::server {

class TourneyDealer;

struct TourneyKind {
    TableKind table;         // the first one
    std::string type;        // a TourneyType
    std::vector<int> prizes; // percents of the buy-in, by place
    int tables = 1;
    int timeLimit = 0;   // minutes
    bool isShow = false; // for computer players alone, to be watched; begins by itself

    int places() const { return tables * table.seats; }
    Chips part(int percents) const { return table.buyIn * percents / 100; }
    Chips prize(int place) const;
    Chips bounty() const; // for each player knocked out
    // The buy-in, the bounty and what the house takes.
    Chips price() const { return table.buyIn + bounty() + part(10); }
};

// A sit-and-go: players enter, play begins two minutes after the last place is taken, and some seconds after
// its end everybody may enter again.
class Tourney : public Object {
public:
    Tourney(Tables& tables, const TourneyKind& kind);
    ~Tourney() override;

    const TourneyKind kind;
    // Each answers for the whole tourney.
    const std::vector<Ref<TourneyDealer>>& dealers() const { return dealers_; }
    table::TableContract contract(const TourneyDealer& dealer) const;
    const std::string& status() const { return status_; }
    // Not a number before it is closed, or play has begun.
    double closingDate() const;
    double startDate() const;
    // All who have entered. The place of those who are still in is 0.
    std::vector<table::TourneyPlayer> standings() const;

    // Registered, and not out.
    bool has(const Player& player) const;
    // Where he sits; none: nowhere yet.
    TourneyDealer* dealerOf(const Player& player) const;

    // Answers OK or why not, in the words of the client's phrases.
    const char* enter(Player& player);
    // Before play he gets his money back, later he is out.
    void withdraw(Player& player);
    // Seats a player. Those who haven't come by the start are seated then.
    void takePlace(Player& player);

    // For the control line: computer players take all places; a closed tourney begins at once; everybody gets
    // his money back.
    void fill();
    void start();
    void drop();

    // For the dealers.
    bool isPlaying() const;
    Chips smallBlind() const;
    void endHand(int table, const SeatSet& players);
    void tellLists() const;

private:
    struct Entry {
        Ref<Player> player;
        int place = 0; // 0: still in
    };
    void open();
    void add(Player& player);
    void invite();
    bool lacksCompany() const; // people wait for others
    void inviteSoon();
    void close();
    void passTime();
    void moveOn();
    void end();

    void tellFinish(const TourneyPlay::Finish& finish) const;
    // To the player himself, whether he is there or not.
    void tellEnd(Player& player, int place, Chips prize) const;
    void payOut(const TourneyPlay::Finish& finish);
    void pay(Player& player, Chips amount) const;
    void tellStatus() const;
    void tellCount() const;
    void advertise() const;
    Chips stackOf(const Player& player) const;
    void after(double milliseconds, void (Tourney::*step)());

    Tables& tables_;
    std::vector<Ref<TourneyDealer>> dealers_;
    std::vector<Entry> entries_;
    std::optional<TourneyPlay> play_; // from the closing on
    std::string status_;
    double closed_ = NaN; // by the loop's time, as the next
    double started_ = NaN;
    int level_ = 0;
    double nextLevel_ = 0;
    bool isEnded_ = false;
    Ref<Registration> next_;
    Ref<Registration> nextGuest_;
};

// One of its tables.
class TourneyDealer final : public Dealer {
public:
    TourneyDealer(Tables& tables, Tourney& tourney, int number);

    Tourney& tourney() const { return tourney_; }
    const int number; // from 0
    TourneyTable& cards() { return table_; }

    table::TableContract contract() const override { return tourney_.contract(*this); }
    void leave(Player& player) override;
    using Dealer::freeSeat;
    // Its last player has gone to another table.
    void close();
    bool isClosed() const { return isClosed_; }
    // Sends a TourneyStatus to all who have this table open.
    void tellStatus(const std::string& status) const;

private:
    bool prepareHand() override;
    void endHand(const SeatSet& players) override { tourney_.endHand(number, players); }
    void tellLists() const override { tourney_.tellLists(); }
    void onVisitor(const Player& player) override;
    void sendAway();

    Tourney& tourney_;
    bool isClosed_ = false;
    TourneyTable table_;
};

} // namespace poker::server
