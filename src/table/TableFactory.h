#pragma once

#include "mvc/Injector.h"
#include "table/TableModel.h"

namespace poker::table {

// Makes the models of tables: for tourneys a TourneyTableModel.
class TableFactory final : public Object {
public:
    // Throws an Error when the record describes no table.
    Ref<TableModel> getTableByContract(const TableContract& contract) const;
    std::vector<Ref<TableModel>> getTablesByContract(const List<TableContract>& tables) const;
    // For a table of which nothing else is known yet.
    Ref<TableModel> getTableById(int id) const;

private:
    Inject<Injector> injector;
};

} // namespace poker::table
