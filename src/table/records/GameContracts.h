#pragma once

#include "cards/CardContract.h"
#include "kernel/Number.h"
#include "kernel/Record.h"

// A hand as the server tells it. Seats are counted from 0; lists in texts are separated by commas.
namespace poker::table {

struct PotContract {
    double id = NaN;     // unique within the hand
    double gameId = NaN; // the hand's
    double amount = NaN;
    Text playerIndexes; // the seats it belongs to; at the showdown, its winners'
    bool isActive = false;
    int currentPlace = 0; // pots with the same are rewarded together
    RECORD_FIELDS(PotContract, id, gameId, amount, playerIndexes, isActive, currentPlace)
};
struct PotsContractWrapper {
    List<PotContract> tablePots;
    RECORD_FIELDS(PotsContractWrapper, tablePots)
};

struct GameContract {
    int id = 0;
    int gameTableId = 0;
    Text gameType;
    Text cards;          // on the board so far
    int activeIndex = 0; // the seat on turn; -1: none
    Text currentRound;
    double biggestBet = NaN; // in this round
    double lastRaise = NaN;  // by how much, in this round
    Text startDate;
    Text endDate;        // blank while the hand runs
    int dealerIndex = 0; // -1: none
    List<PotContract> pots;
    Maybe<PotContract> refund; // chips that the end of a round gives back to a seat
    bool roundStart = false;   // this update starts the round
    bool roundEnd = false;     // this update ends it
    RECORD_FIELDS(GameContract, id, gameTableId, gameType, cards, activeIndex, currentRound, biggestBet,
                  lastRaise, startDate, endDate, dealerIndex, pots, refund, roundStart, roundEnd)
};
struct GameContractWrapper {
    Maybe<GameContract> game;
    RECORD_FIELDS(GameContractWrapper, game)
};

struct PokerPlayerContract {
    Text guid; // blank: the seat is empty
    std::uint32_t gameTableId = 0;
    double balance = 0;       // at the table
    std::uint32_t action = 0; // the last one, a PokerPlayerAction
    std::uint32_t status = 0; // a PokerPlayerStatus
    double bet = 0;           // in this round
    std::uint32_t index = 0;  // the seat
    Maybe<cards::CardContract> playerCards;
    RECORD_FIELDS(PokerPlayerContract, guid, gameTableId, balance, action, status, bet, index, playerCards)
};
struct UpdatePokerPlayerContract {
    Maybe<PokerPlayerContract> player;
    RECORD_FIELDS(UpdatePokerPlayerContract, player)
};
struct PokerPlayersContract {
    List<PokerPlayerContract> players;
    RECORD_FIELDS(PokerPlayersContract, players)
};

// The pocket cards of a seat.
struct PokerPlayerCardContract {
    std::uint32_t index = 0;
    Maybe<cards::CardContract> playerCards;
    RECORD_FIELDS(PokerPlayerCardContract, index, playerCards)
};
struct UpdatePokerPlayerCardContract {
    Maybe<PokerPlayerCardContract> player;
    RECORD_FIELDS(UpdatePokerPlayerCardContract, player)
};

// A player tipped the dealer.
struct TipsChipsDealerContract {
    Text tagNotification; // which wish came with it
    Text senderGuid;
    RECORD_FIELDS(TipsChipsDealerContract, tagNotification, senderGuid)
};

} // namespace poker::table
