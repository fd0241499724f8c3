#pragma once

#include "kernel/Promise.h"
#include "table/TableModel.h"
#include "table/records/TourneyContracts.h"

namespace poker::table {

using TourneyPlayers = List<TourneyPlayer>;
using TourneyTables = std::vector<Ref<TableModel>>;

// Asks the server for the lists of a tourney.
class ITourneyLoader {
public:
    virtual ~ITourneyLoader() = default;
    virtual void loadPlayers(int tableId, const Ref<Deferred<TourneyPlayers>>& load) = 0;
    virtual void loadTables(int tableId, const Ref<Deferred<TourneyTables>>& load) = 0;
};

} // namespace poker::table
