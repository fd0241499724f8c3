#pragma once

namespace poker::foundation {

// Each is a file of the folder "sounds", made from the recipe of that name in assets/sounds.
struct SoundName {
    static constexpr const char* BONUS = "bonus";
    static constexpr const char* CHECK = "check";
    static constexpr const char* CHIP_FALL = "chipFall";
    static constexpr const char* CHIP_MOVING = "chipsMoving";
    static constexpr const char* CHIP_PUT = "chipsPut";
    static constexpr const char* CLICK = "click";
    static constexpr const char* DEALER_CARD_MOVE = "dealCardMove";
    static constexpr const char* DISCARD = "discard";
    static constexpr const char* JACKPOT_MOVE_ROLL = "jackpotMoveRoll";
    static constexpr const char* JACKPOT_PUSH_LEVER = "jackpotPushLever";
    static constexpr const char* JACKPOT_PUSH_SPIN = "jackpotPushSpin";
    static constexpr const char* JACKPOT_WIN = "jackpotWin";
    static constexpr const char* MUSIC = "music";
    static constexpr const char* MARKET = "market";
    static constexpr const char* NOTIFICATION = "notification";
    static constexpr const char* OPEN_CARDS = "openCards";
    static constexpr const char* TIK_TAK = "tikTak";
    static constexpr const char* TOURNEY = "tourney";
    static constexpr const char* TURN = "turn";
    static constexpr const char* TURN_RVL = "turnRVL";
    static constexpr const char* WHEEL_SPIN = "wheelSpin";
    static constexpr const char* WHEEL_WIN = "wheelWin";
    static constexpr const char* WIN = "win";
};

} // namespace poker::foundation
