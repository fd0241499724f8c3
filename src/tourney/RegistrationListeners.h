#pragma once

#include "table/TableModel.h"

// Who hears what became of a registration, or of its withdrawal.
namespace poker::tourney {

class ITourneyRegisterListener {
public:
    virtual ~ITourneyRegisterListener() = default;
    virtual void onCompleteTourneyRegisterHandler(const Ref<table::TableModel>& table) = 0;
    // The status is the server's reason; none when it gave no answer.
    virtual void onErrorTourneyRegisterHandler(const Ref<table::TableModel>& table,
                                               const Text& registerStatus) = 0;
};

class ITourneyDeregisterListener {
public:
    virtual ~ITourneyDeregisterListener() = default;
    virtual void onCompleteTourneyDeregisterHandler(int tableId) = 0;
    // Unless the server has refused the withdrawal, the player may be out all the same.
    virtual void onErrorTourneyDeregisterHandler(bool isRefused) = 0;
};

// What "on_sng_register" carries.
struct Registration {
    Ref<table::TableModel> tableModel;
    Ref<ITourneyRegisterListener> listener;
};
// What "on_sng_deregister" carries.
struct Deregistration {
    int tableId = 0;
    Ref<ITourneyDeregisterListener> listener;
};

} // namespace poker::tourney
