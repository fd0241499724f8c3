#pragma once

#include "Recipe.h"
#include "Sound.h"

namespace poker::sounds {

// Puts the sound into the room that all sounds share.
void addRoom(Sound& sound, double amount);
// Joins the ends of a loop, cuts silence, fades what is cut, and brings the sound to the recipe's loudness.
void finish(Sound& sound, const Recipe& recipe);
// How loud the loudest fifth of a second is, in LUFS: about as long as the ear needs to judge.
double loudnessOf(const Sound& sound);

} // namespace poker::sounds
