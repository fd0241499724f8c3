#pragma once

#include "kernel/Event.h"

namespace poker::game {
struct BuyIn;
struct DealerTip;
class PokerGameModel;
struct TakePlace;
} // namespace poker::game
namespace poker::video {
struct VideoClaim;
} // namespace poker::video

namespace poker::table {

struct LookLikeTables;

// Seats, buy-in, board (raised on the table's model), reconnect restore, video claims, log saving, tips.
class GameEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<GameEvent, game::TakePlace> ON_TAKE_PLACE{"on_take_place"};
    static constexpr EventName<GameEvent, Ref<game::PokerGameModel>> ON_LEAVE_PLACE{"on_leave_place"};
    static constexpr EventName<GameEvent, game::TakePlace> ON_RESTORE_RESERVED_PLACE{
        "on_restore_reserved_place"};
    static constexpr EventName<GameEvent> ON_PUT_BOARD_CARDS_COMPLETE{"on_put_board_cards_complete"};
    static constexpr EventName<GameEvent, game::BuyIn> ON_BUY_IN{"on_buy_in"};
    static constexpr EventName<GameEvent> RESTORE_GAME_AFTER_RECONNECT{"restore_game_after_reconnect"};
    static constexpr EventName<GameEvent, video::VideoClaim> CLAIM_VIDEO_USER{"claim_video_user"};
    static constexpr EventName<GameEvent> SAVE_LOG_FILE{"save_log_file"};
    static constexpr EventName<GameEvent> FORCE_LEAVE_PLACE{"force_leave_place"};
    static constexpr EventName<GameEvent, LookLikeTables> TAKE_LOOK_LIKE_TABLES{"take_look_like_tables"};
    static constexpr EventName<GameEvent, game::DealerTip> SEND_TIPS{"send_tips"};
};

} // namespace poker::table
