#pragma once

#include "cards/BoardCardsModel.h"
#include "cards/Combination.h"
#include "game/GameState.h"
#include "game/PlacesModel.h"
#include "game/PokerPlayersModel.h"
#include "game/PotsModel.h"
#include "game/ResultService.h"
#include "game/Rewards.h"
#include "kernel/Subject.h"
#include "table/TableModel.h"
#include "tourney/ITourneyGameUpdateListener.h"

namespace poker::foundation {
class DateTimer;
} // namespace poker::foundation
namespace poker::player {
class UserService;
} // namespace poker::player
namespace poker::table {
class TourneyTableModel;
} // namespace poker::table

namespace poker::game {

class EntryGamePointData;
class MetaTable;

// The open table and the hand that is played there, as the server tells them. It decides nothing. The stages
// of the hand are raised on the bus, then here; changes of the table, here.
//
// A new one for each table. "create_game" announces it; after destroy() it holds nothing, and its parts throw
// an Error.
class PokerGameModel : public EventDispatcher, public tourney::ITourneyGameUpdateListener {
public:
    static constexpr double MIN_DEPOSIT = 4000;

    static constexpr EventName<GameModelEvent> ROUND_START{GameModelEvent::ROUND_START};
    static constexpr EventName<GameModelEvent> ROUND_COMPLETE{GameModelEvent::ROUND_COMPLETE};
    static constexpr EventName<GameModelEvent> END_GAME{GameModelEvent::END_GAME};

    void postConstruct() { initialize(); }
    // Throws an Error for a table of another size than 2, 5 or 9.
    void initGame(const Ref<table::TableModel>& table);
    void clearBeforeGame();
    void clearAfterGame();
    void destroy();
    bool isGameValid() const noexcept { return static_cast<bool>(state_); }

    // The parts.
    bool hasTable() const noexcept { return static_cast<bool>(table_); }
    table::TableModel& table() const { return *existing(table_); }
    // Throws an Error at a table that is no tourney's.
    table::TourneyTableModel& tourney() const;
    GameState& gameState() const { return *existing(state_); }
    PokerPlayersModel& players() const { return *existing(players_); }
    PlacesModel& places() const { return *existing(places_); }
    const Ref<PotsModel>& potsModel() const { return existing(pots_); }
    RewardQueueModel& rewardPlayerModel() const { return *existing(rewards_); }
    ResultService& results() const { return *existing(results_); }
    cards::BoardCardsModel& boardCards() { return boardCards_; }

    // What the server tells, by pushes and answers. A record is none when it was empty.
    virtual void onGameUpdate(const table::GameContractWrapper* update);
    virtual void onPlayerUpdate(const table::UpdatePokerPlayerContract* update);
    virtual void onPlayerCardsUpdate(const table::UpdatePokerPlayerCardContract* update);
    virtual void onTipsChipsPlayer(const table::TipsChipsDealerContract* tip);
    virtual void setPlayers(const List<table::PokerPlayerContract>& contracts);
    void onChangeTourneyPlayersCount(const table::TourneyPlayersCountContract* contract) override;
    void onPlayerFinishedTourney(const table::FinishTourneyContract* contract) override;
    void onKnockoutUser(const table::KnockoutUserContract* contract) override;
    void onKnockoutUserByUs(const table::KnockoutUserContract* contract) override;
    void onTourneyStatusHandler(const table::TourneyStatusContract* contract) override;

    // The signed-in player; the last three need him to be here.
    const Ref<PokerPlayerModel>& mePokerPlayer() const { return players().mePokerPlayer(); }
    bool mePokerPlayerIsSitting() const { return mePokerPlayer() && mePokerPlayer()->isSitting(); }
    // Holds cards, and has not folded.
    bool mePokerPlayerIsParticipant() const;
    double mePokerPlayerBalance() const { return mePokerPlayer() ? mePokerPlayer()->balance() : 0; }
    // His cards are yet to come.
    bool isMePokerPlayerHasInvalidCardsModel() const;

    // To his seat, or to reserve it.
    void addPlayerToPlace(const Ref<PokerPlayerModel>& player) { places().addPlayer(player); }
    void getPlayerOffSeat(const PokerPlayerModel& player) { places().getPlayerOffSeat(player); }
    int countPokerPlayersWithOutMePlayer() const;
    // Shows it at their seats.
    void sendGiftAllPlayersAtTableWithOutMePlayer(const Ref<player::UserGiftItemModel>& gift);

    double getFutureBank() const { return players().getPlayersBetAmount() + potsModel()->potsAmount(); }
    bool isCollectBetsAvailable() const { return players().getPlayersBetAmount() > 0; }
    bool updateCardsRequired() const { return boardCards_.updateCardsRequired(gameState().cards()); }

    int pocketCardsCount() const noexcept { return pocketCardsCount_; }
    double actionRegularTimeInSeconds() const noexcept { return actionRegularTimeInSeconds_; }
    double actionShowdownTimeInSeconds() const noexcept { return 5; }
    // With the board; none while one of the cards is hidden.
    Maybe<cards::Combination> getPlayerCombination(const std::vector<int>& values) const;
    bool isEnoughPlayersForShowdown() const;
    bool doesEverybodyMuck() const;
    bool isShowRewardCombinationCards() const { return isEnoughPlayersForShowdown() && !doesEverybodyMuck(); }

    // By the tourney's clock, in milliseconds; NaN before "tourney_time_tick".
    double tourneyTimePassed() const noexcept { return tourneyTimePassed_; }
    double tourneyTimeLeft() const noexcept { return tourneyTimeLeft_; }

    Ref<MetaTable> metaTable; // how it looks
    Ref<EntryGamePointData> entryPointData;
    double autoReBuyAmount = 0; // the least that the table asks for, until the player chooses
    bool isAutoReBuy = false;
    double delayReBuyAmount = 0;
    // The signed-in player, by himself. All-in, he keeps his seat until the hand is over.
    bool hasGotUp = false;

protected:
    virtual void initialize();
    void makePlayers();

    Inject<Injector> injector;
    Inject<EventDispatcher> eventDispatcher;
    Inject<ILogger> logger;
    Inject<player::UserService, LATE> users;

private:
    template <class T>
    static const Ref<T>& existing(const Ref<T>& part) {
        if (!part) throw Error("Game is destroyed");
        return part;
    }
    void listenToState();
    void onRoundComplete(const Maybe<table::PotContract>& refund);
    void onFinishGame();
    void removePlayer(const Ref<PokerPlayerModel>& player);
    void seatNewPlayer(const table::PokerPlayerContract& contract);
    void onTourneyTick(foundation::DateTimer& clock);
    int countActing(int otherThan) const;

    Ref<table::TableModel> table_;
    Subject tableEvents_{this};
    Ref<GameState> state_;
    Ref<PokerPlayersModel> players_;
    Ref<PlacesModel> places_;
    Ref<PotsModel> pots_;
    Ref<RewardQueueModel> rewards_;
    Ref<ResultService> results_;
    cards::BoardCardsModel boardCards_;
    const cards::ICombinationHelper* combinationHelper_ = nullptr;
    int pocketCardsCount_ = 0;
    double actionRegularTimeInSeconds_ = 0;
    double tourneyTimePassed_ = NaN;
    double tourneyTimeLeft_ = NaN;
};

} // namespace poker::game
