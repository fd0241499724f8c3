/*
 * Gives the table's animations their lengths and delays as compile-time constants. They are in
 * seconds, whereas DateTimer counts in milliseconds: 0.4 here would be 400 there.
 */
#pragma once

namespace poker::foundation {

// The table's animations, in seconds.
struct Duration {
    static constexpr double CARD_FLY_FROM_CROUPIER = 0.4;
    static constexpr double CARD_FLY_FROM_PLAYER_TO_CROUPIER = 1;
    static constexpr double CARD_FLY_FROM_PLAYER_TO_DECK = 1;
    static constexpr double DELAY_CHIP_FLY_FROM_BANK_TO_PLAYER = 0.1;
    static constexpr double CHIP_FLY_FROM_BANK_TO_PLAYER = 1;
    static constexpr double CHIP_FLY_FROM_CROUPIER_TO_BANK = 0.5;
    static constexpr double CHIP_FLY_FROM_PLAYER_TO_CROUPIER = 0.5;
    static constexpr double CHIP_FLY_FROM_PLAYER_TO_BET_CONTAINER = 0.3;
    static constexpr double SEND_TIPS_PLAYER_TO_CROUPIER = 1;
    static constexpr double OPEN_CARD = 0.4;
    static constexpr double REWARD_CARD_UP = 0.5;
    static constexpr double REWARD_CARD_DOWN = 1.5;
    // Equals the way up plus the way down, 0.5 + 1.5, but is a number of its own: change it
    // together with them.
    static constexpr double REWARD_CARD = 2;
    static constexpr double DELAY_BETWEEN_REWARD = 1.5;
    static constexpr double REWARD_CHIP_FLY_DELAY = 2;
};

} // namespace poker::foundation
