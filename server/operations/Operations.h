#pragma once

#include "GameServer.h"

namespace poker::server {

// Each feature brings its own rows.
const std::vector<OperationRow>& accountOperations();
const std::vector<OperationRow>& bonusOperations();
const std::vector<OperationRow>& catalogueOperations();
const std::vector<OperationRow>& playerOperations();
const std::vector<OperationRow>& seatOperations();
const std::vector<OperationRow>& tableOperations();

// Whose session the request belongs to; throws an Error without one.
Player& signedIn(const Call& call);
// How many kinds the catalogue has; their ids begin at 1.
int giftKinds();
// A prize of chips or coins.
Json money(int currency, int amount);
// By experience.
int levelOf(const Player& player);

} // namespace poker::server
