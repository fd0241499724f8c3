#pragma once

#include "GameServer.h"

namespace poker::server {

// Each feature brings its own rows.
const std::vector<OperationRow>& accountOperations();

} // namespace poker::server
