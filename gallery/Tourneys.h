/*
 * Gives the tourney pages their data: tourneyContract() is the same but for its type, and
 * tourneyOf() turns a contract, which the caller may have changed, into a model.
 */
#pragma once

#include "controls/View.h"
#include "mvc/Injector.h"
#include "table/TourneyTableModel.h"

// What the windows of tourneys are filled with.
namespace poker::gallery {

inline table::TableContract tourneyContract(const char* type) {
    return {.id = 7,
            .minBlind = 50,
            .minDeposit = 25'000,
            .pokerType = "HOLDEM",
            .gameType = "SIT_N_GO",
            .fast = true,
            .usersCount = 4,
            .placesCount = 18,
            .name = "Montevideo",
            .tourneyStatus = "REGISTRATION",
            .sngType = type,
            .prizes = "900,540,360",
            .tourneyTablePlaces = 9};
}
inline Ref<table::TourneyTableModel> tourneyOf(const table::TableContract& contract) {
    const auto injector = make<Injector>();
    injector->map<Injector>().toValue(injector);
    const auto model = injector->create<table::TourneyTableModel>();
    model->init(contract);
    // The injector served for this one model and is destroyed before the model is handed out.
    injector->destroy();
    return model;
}

} // namespace poker::gallery
