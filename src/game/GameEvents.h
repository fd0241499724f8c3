#pragma once

#include "foundation/events/ExtendedEvent.h"
#include "kernel/Callback.h"
#include "table/records/GameContracts.h"

namespace poker::game {

class PokerGameModel;
class PotModel;
class RewardModel;

// The pots of the hand as the server tells them. One list for the life of a table: each update empties and
// fills it.
struct PotList : Object {
    std::vector<table::PotContract> pots;
};

// What "round_complete" carries to the rest of the program.
struct RoundCompletion {
    Ref<PokerGameModel> pokerGameModel;
    Ref<PotList> pots;
    Maybe<table::PotContract> refund;
};

// The stages of a hand, as the rest of the program hears of them. The hand itself (GameState) and the table's
// model have the same ones with other contents.
class GameModelEvent : public foundation::ExtendedEvent {
public:
    using ExtendedEvent::ExtendedEvent;

    static constexpr EventName<GameModelEvent> UPDATE_ACTIVE_INDEX{
        "update_active_index"}; // of the hand alone
    static constexpr EventName<GameModelEvent, Ref<PokerGameModel>> GAME_START{"game_start"};
    static constexpr EventName<GameModelEvent, Ref<PokerGameModel>> ROUND_START{"round_start"};
    static constexpr EventName<GameModelEvent, RoundCompletion> ROUND_COMPLETE{"round_complete"};
    static constexpr EventName<GameModelEvent, Ref<PokerGameModel>> FINISH_GAME{"finish_game"};
    static constexpr EventName<GameModelEvent, Ref<PokerGameModel>> END_GAME{"end_game"};
};

// What "add_pot" and "update_pot" carry. The view calls back when the pot has been shown.
struct PotShowing {
    Ref<PotModel> potModel;
    Callback<> onComplete;
};
// What "reward" carries. The view calls back when it has been paid.
struct RewardShowing {
    Ref<RewardModel> rewardModel;
    Callback<> completeCallback;
};
// What "refund_chips" carries.
struct ChipsRefund {
    int index = 0; // the seat
    table::PotContract refund;
};

// Somebody has tipped the dealer; what "send_tips" carries on the bus.
struct DealerTip {
    Text nickName;
    int index = 0; // the seat
    Text tag;      // the phrase "view.dealerWishes." + tag
};

// What the table's views are to show; raised on its model.
class PokerGameEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<PokerGameEvent> BEFORE_GAME{"clear_before_game"};
    static constexpr EventName<PokerGameEvent> AFTER_GAME{"clear_after_game"};
    static constexpr EventName<PokerGameEvent, int> DESTROY_GAME{"destroy_game"}; // with the table's id
    static constexpr EventName<PokerGameEvent, ChipsRefund> REFUND_CHIPS{"refund_chips"};
    static constexpr EventName<PokerGameEvent> COLLECT_BETS{"collect_bets"};
    static constexpr EventName<PokerGameEvent> REFUND_CARDS_TO_DECK{"refund_cards_to_deck"};
    static constexpr EventName<PokerGameEvent, bool> PUT_BOARD_CARDS{"put_board_cards"}; // whether to animate
    static constexpr EventName<PokerGameEvent> ADD_POTS{"add_pots"};
    static constexpr EventName<PokerGameEvent, PotShowing> ADD_POT{"add_pot"};
    static constexpr EventName<PokerGameEvent, PotShowing> UPDATE_POT{"update_pot"};
    static constexpr EventName<PokerGameEvent, RewardShowing> REWARD{"reward"};
};

} // namespace poker::game
