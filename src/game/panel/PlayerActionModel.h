#pragma once

#include "kernel/EventDispatcher.h"

namespace poker::game {

class PokerGameModel;
class PokerPlayerModel;

// An amount of the action panel has changed.
class PlayerActionEvent : public Event {
public:
    using Event::Event;

    static constexpr EventName<PlayerActionEvent> CHECK_CALL_QUANTITY_UPDATE{"check_call_quantity_update"};
    static constexpr EventName<PlayerActionEvent> MIN_BET_RAISE_QUANTITY_UPDATE{
        "min_bet_raise_quantity_update"};
    static constexpr EventName<PlayerActionEvent> CHECK_CALL_ALLIN_AUTO_ACTION_QUANTITY_UPDATE{
        "check_call_allin_auto_action_quantity_update"};
};

// What the player's actions cost. 0 chips to call is a check.
class PlayerActionModel final : public EventDispatcher {
public:
    double checkCallQuantity() const noexcept { return checkCall_; }
    double minBetRaiseQuantity() const noexcept { return minBetRaise_; }
    double checkCallAllInAutoActionQuantity() const noexcept { return autoAction_; }
    void setCheckCallQuantity(double chips);
    void setMinBetRaiseQuantity(double chips);
    void setCheckCallAllInAutoActionQuantity(double chips);

    // What the player lacks to the biggest bet, whether he has it or not.
    static double toCall(const PokerGameModel& game, const PokerPlayerModel& me);
    void updateCheckCallQuantity(const PokerGameModel& game, const PokerPlayerModel& me);
    void updateMinBetRaiseQuantity(const PokerGameModel& game, const PokerPlayerModel& me);
    void updateCheckCallAllInAutoActionQuantity(const PokerGameModel& game, const PokerPlayerModel& me);

    // Bets in proportion to the pot, and whether they can be offered: above the least raise, and within what
    // the player has.
    static double calculatePointFiveBet(double futureBank);
    static double calculatePointSevenFive(double futureBank);
    static bool isPointFiveIsEnabled(double minBetRaise, double futureBank, double maxBet);
    static bool isPointSevenFiveIsEnabled(double minBetRaise, double futureBank, double maxBet);
    static bool isPointBankIsEnabled(double minBetRaise, double futureBank, double maxBet);

private:
    void set(double& amount, double chips, const EventName<PlayerActionEvent>& event);

    double checkCall_ = 0;
    double minBetRaise_ = 0;
    double autoAction_ = 0;
};

} // namespace poker::game
