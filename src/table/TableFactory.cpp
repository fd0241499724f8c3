#include "table/TableFactory.h"

#include "table/TableKinds.h"
#include "table/TourneyTableModel.h"

namespace poker::table {

Ref<TableModel> TableFactory::getTableByContract(const TableContract& contract) const {
    Ref<TableModel> table;
    if (GameType::isTourneyTypeValue(contract.gameType)) {
        table = injector->create<TourneyTableModel>();
    } else {
        table = make<TableModel>();
    }
    table->init(contract);
    return table;
}

std::vector<Ref<TableModel>> TableFactory::getTablesByContract(const List<TableContract>& tables) const {
    std::vector<Ref<TableModel>> models;
    for (const TableContract& table : tables)
        models.push_back(getTableByContract(table));
    return models;
}

Ref<TableModel> TableFactory::getTableById(int id) const {
    auto table = make<TableModel>();
    table->contract_.id = id;
    return table;
}

} // namespace poker::table
