#pragma once

#include "table/TableCriteria.h"
#include "table/TableModel.h"

namespace poker::table {

// How the table is found that somebody wants to enter.
//
//     bus->raise(EnterGameEvent::ENTER_GAME, EnterGameTablePayload::withTableID(id));
class EnterGameTablePayload final : public Object {
public:
    // fastSitDown: the server chooses the table, and keeps a seat there. takeSngTablePlace: the player first
    // takes his place in the sit-and-go that he is registered at.
    static Ref<EnterGameTablePayload> withCriteria(const TableCriteria& criteria, bool fastSitDown = false,
                                                   bool takeSngTablePlace = false) {
        const auto payload = make<EnterGameTablePayload>();
        payload->criteria_ = criteria;
        payload->fastSitDown_ = fastSitDown;
        payload->takeSngTablePlace_ = takeSngTablePlace;
        return payload;
    }
    static Ref<EnterGameTablePayload> withTableModel(const Ref<TableModel>& tableModel,
                                                     bool takeSngTablePlace = false) {
        const auto payload = make<EnterGameTablePayload>();
        payload->tableModel_ = tableModel;
        payload->takeSngTablePlace_ = takeSngTablePlace;
        return payload;
    }
    static Ref<EnterGameTablePayload> withTableID(int tableId, bool takeSngTablePlace = false) {
        const auto payload = make<EnterGameTablePayload>();
        payload->tableId_ = tableId;
        payload->takeSngTablePlace_ = takeSngTablePlace;
        return payload;
    }

    bool fastSitDown() const noexcept { return fastSitDown_; }
    bool takeSngTablePlace() const noexcept { return takeSngTablePlace_; }
    // One of these.
    const Maybe<TableCriteria>& criteria() const noexcept { return criteria_; }
    const Ref<TableModel>& tableModel() const noexcept { return tableModel_; }
    int tableId() const noexcept { return tableId_; } // 0: none

private:
    Maybe<TableCriteria> criteria_;
    Ref<TableModel> tableModel_;
    int tableId_ = 0;
    bool fastSitDown_ = false;
    bool takeSngTablePlace_ = false;
};

} // namespace poker::table
