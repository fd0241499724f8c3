#pragma once

#include "Recipe.h"
#include "Sound.h"

namespace poker::sounds {

// Adds what needs no instrument: moving air, and hard things that hit each other.
void addLayer(Sound& sound, const Recipe::Layer& layer, Chance& chance);

} // namespace poker::sounds
