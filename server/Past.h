#pragma once

#include "World.h"

namespace poker::server {

// What a computer player has done before anybody met him. The more experience he has, the more there is.
void givePast(Player& player);

} // namespace poker::server
