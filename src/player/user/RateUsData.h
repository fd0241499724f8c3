#pragma once

namespace poker::player {

// When the player is asked to rate the program: after every fifth level, unless he doesn't want to be asked.
class RateUsData {
public:
    static void setPokerLevel(int level) {
        if (level % 5 == 0) isShowRateUs = true;
    }
    static bool checkShowByPokerLevel() { return isShowRateUs && settingsShowRateUs; }

    static inline bool isShowRateUs = false;
    static inline bool settingsShowRateUs = false; // a copy of the setting
};

} // namespace poker::player
