#pragma once

#include "kernel/EventDispatcher.h"
#include "mvc/ILogger.h"
#include "mvc/Injector.h"
#include "player/user/UserBaseModel.h"

namespace poker::game {

struct PokerPlayerStatus {
    enum : int { NEW, AWAY, RESERVED, FREE, ACTIVE };
    static constexpr bool isValid(int value) { return value >= NEW && value <= ACTIVE; }
    static const char* getStatusNameById(int value);
};

struct PokerPlayerAction {
    enum : int { NONE = -1, ALL_IN, CHECK, FOLD, RAISE, CALL, SHOW, MUCK, WAITING };
    static constexpr bool isValid(int value) { return value >= ALL_IN && value <= WAITING; }
    // The phrase "game.gamePlayerStatus." + name tells what a player has done.
    static const char* getActionNameById(int value);
};

// A card on its way to a player; what "distribute_pocket_cards" carries.
struct PocketCard {
    int card = -1;
    double delay = 0; // seconds
    bool animate = false;
};

// A player's value has changed.
class PokerPlayerEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<PokerPlayerEvent> UPDATE_STATUS{"update_status"};
    static constexpr EventName<PokerPlayerEvent> UPDATE_BET{"update_bet"};
    static constexpr EventName<PokerPlayerEvent> UPDATE_BALANCE{"update_balance"};
    static constexpr EventName<PokerPlayerEvent> UPDATE_ACTION{"update_action"};
    static constexpr EventName<PokerPlayerEvent> UPDATE_AWAY_STATUS{"update_away_status"};
    static constexpr EventName<PokerPlayerEvent> UPDATE_ACTIVE{"update_active"};
    static constexpr EventName<PokerPlayerEvent> UPDATE_SITTING{"update_sitting"};
    static constexpr EventName<PokerPlayerEvent> UPDATE_COMBINATION{"update_combination"};
    static constexpr EventName<PokerPlayerEvent, PocketCard> DISTRIBUTE_POCKET_CARDS{
        "distribute_pocket_cards"};
};

// Somebody at the table: the player himself, and what he has here.
class PokerPlayerModel final : public EventDispatcher {
public:
    PokerPlayerModel(Ref<player::UserBaseModel> user, int index) : user_(std::move(user)), index_(index) {}

    const Ref<player::UserBaseModel>& userModel() const noexcept { return user_; }
    Text globalUserId() const { return user_->globalUserId(); }
    const Text& nickName() const { return user_->nickName(); }
    int index() const noexcept { return index_; } // of the seat

    // Each throws an Error for a value that can't be, and keeps the old one.
    double balance() const noexcept { return balance_; }
    void setBalance(double balance);
    double bet() const noexcept { return bet_; } // in this round
    void setBet(double bet);
    int status() const noexcept { return status_; }
    void setStatus(int status);
    // An action ends the player's turn, and a new turn sets the action back to WAITING.
    int action() const noexcept { return action_; }
    void setAction(int action);
    bool isActive() const noexcept { return isActive_; }
    void setActive(bool isActive);
    bool isSitting() const noexcept { return isSitting_; }
    void setSitting(bool isSitting);
    bool isAway() const noexcept { return isAway_; }
    void setAway(bool isAway);

    int updates = 0; // how often the server has told of him

    // Hidden ones are -1.
    const std::vector<int>& cards() const noexcept { return cards_; }
    void setCardsValue(const std::vector<int>& cards);
    // Throws an Error when there is no such card.
    int getCardValueByIndex(std::size_t index) const;
    void distributePocketCards(int card, double delay, bool animate);

    const std::vector<int>& comboCards() const noexcept { return comboCards_; }
    const Text& comboTagName() const noexcept { return comboTagName_; }
    void setCombination(const std::vector<int>& cards, const Text& tagName);

    // For the next hand.
    void clear();
    void destroy();

private:
    template <class T>
    bool change(T& field, T value, const char* line, const Any& shown);

    Inject<ILogger> logger;
    Ref<player::UserBaseModel> user_;
    int index_;
    double balance_ = 0;
    double bet_ = 0;
    int status_ = PokerPlayerStatus::NEW;
    int action_ = PokerPlayerAction::WAITING;
    bool isSitting_ = false;
    bool isAway_ = false;
    bool isActive_ = false;
    std::vector<int> cards_;
    std::vector<int> comboCards_;
    Text comboTagName_;
};

} // namespace poker::game
