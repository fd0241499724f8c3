#pragma once

#include "World.h"

namespace poker::server {

class Tables;

// What players get for what they do. New levels and achievements are paid here: the client only announces
// them.

// An achievement's count grows, or has become so great.
void count(Tables& tables, Player& player, const char* achievement, double gain = 1);
void reach(Tables& tables, Player& player, const char* achievement, double total);

// What a hand brings in experience.
constexpr int POINTS = 5;
struct PlayedHand {
    double won = 0;   // with what he had put in
    int category = 0; // of his cards, with three of the board at least; 0: he had none
    bool isAllIn = false;
    bool isForChips = true; // not for those of a tourney
};
void countHand(Tables& tables, Player& player, const PlayedHand& hand);
// The achievement of winning with it.
const char* winWith(int category);

// At a table for chips, or as a tourney's prize; with what he had put in.
void countChips(Tables& tables, Player& player, double won);

// Everybody hears of it.
void giveRespect(Tables& tables, Player& from, Player& to);

} // namespace poker::server
