#pragma once

#include <random>

#include "Hand.h"

namespace poker::server {

// How a computer player plays.
struct Temper {
    double caution = 0.05;   // how much better than needed its cards must be
    double aggression = 0.5; // how often it bets with good ones
    double bluff = 0.05;     // and with bad ones
    double slowness = 1;     // how long it thinks

    static Temper random(std::mt19937_64& random);
};

// What the seat on turn puts in, as Hand::act takes it. It sees its own cards and the board only.
Chips decide(const Hand& hand, const Temper& temper, std::mt19937_64& random);

// How often the seat's cards beat so many random ones.
double winChance(const Hand& hand, int seat, int rivals, std::mt19937_64& random);

} // namespace poker::server
