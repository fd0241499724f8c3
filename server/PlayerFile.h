#pragma once

#include "tables/Tables.h"

// What of the players outlives the server: who they are, and their balances. Computer players are invited
// anew.
namespace poker::server {

std::vector<Ref<Player>> loadPlayers(World& world, const std::string& path);
// Chips at tables and in tourneys go back to their owners.
void savePlayers(const Tables& tables, const World& world, const std::string& path);

} // namespace poker::server
