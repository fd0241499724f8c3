#pragma once

#include "Recipe.h"
#include "Sound.h"

namespace poker::sounds {

// Adds the recipe's score, played by the instruments of the soundfont.
void addScore(Sound& sound, const Recipe& recipe, const std::string& soundfont);

} // namespace poker::sounds
