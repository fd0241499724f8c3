#pragma once

#include "game/GameEvents.h"
#include "kernel/EventDispatcher.h"
#include "mvc/ILogger.h"
#include "mvc/Injector.h"

namespace poker::game {

struct RoundTypes {
    static constexpr const char* PRE_FLOP = "PRE_FLOP";
    static constexpr const char* FLOP = "FLOP";
    static constexpr const char* TURN = "TURN";
    static constexpr const char* RIVER = "RIVER";
    static constexpr const char* SHOWDOWN = "SHOWDOWN";
    static bool isValid(const Text& round);
};

// The hand as the server last told it. Each update raises the stages that it brings, in their order.
class GameState final : public EventDispatcher {
public:
    static constexpr EventName<GameModelEvent> GAME_START{GameModelEvent::GAME_START};
    static constexpr EventName<GameModelEvent> ROUND_START{GameModelEvent::ROUND_START};
    // What goes back to a player, if anything.
    static constexpr EventName<GameModelEvent, Maybe<table::PotContract>> ROUND_COMPLETE{
        GameModelEvent::ROUND_COMPLETE};
    static constexpr EventName<GameModelEvent, Ref<PotList>> FINISH_GAME{GameModelEvent::FINISH_GAME};
    static constexpr EventName<GameModelEvent> END_GAME{GameModelEvent::END_GAME};

    int id() const noexcept { return id_; }
    const Text& currentRound() const noexcept { return currentRound_; }
    double biggestBet() const noexcept { return biggestBet_; } // in this round
    double lastRaise() const noexcept { return lastRaise_; }
    // Only used to tell whether a hand has begun.
    const Text& startDate() const noexcept { return startDate_; }
    const Text& endDate() const noexcept { return endDate_; }
    int dealerIndex() const noexcept { return dealerIndex_; } // -1: none
    int activeIndex() const noexcept { return activeIndex_; } // -1: none
    const Text& cards() const noexcept { return cards_; }     // on the board
    const Ref<PotList>& pots() const noexcept { return pots_; }
    bool roundEnd() const noexcept { return roundEnd_; }
    // The winners are known, and the hand isn't over yet.
    bool isPayingOut() const {
        return roundEnd_ && endDate_.empty() && currentRound_ == RoundTypes::SHOWDOWN;
    }

    void update(const table::GameContract& contract);
    // Pots of another hand are left out.
    void updatePots(const List<table::PotContract>& pots);
    void setActiveIndex(int index);
    void setEndDate(const Text& date);
    // For the next hand.
    void clear();
    void destroy();

private:
    Inject<ILogger> logger;
    int id_ = 0;
    Text currentRound_;
    double biggestBet_ = NaN;
    double lastRaise_ = NaN;
    Text startDate_;
    Text endDate_;
    int dealerIndex_ = -1;
    int activeIndex_ = -1;
    Text cards_;
    Maybe<table::PotContract> refund_;
    Ref<PotList> pots_ = make<PotList>();
    bool roundEnd_ = false;
};

} // namespace poker::game
