#pragma once

#include "game/flow/TableLoading.h"
#include "table/records/TourneyContracts.h"

// What else is loaded at a tourney's table: when it opens, and with each hand.
namespace poker::tourney {
class SnGTourneyGameService;
}

namespace poker::game {

class GetTourneyBlindsCommand final : public TableLoadingCommand<table::TourneyBlindsContract> {
    void ask(int tableId) override;
    void fill(const table::TourneyBlindsContract* answer) override;
};

class GetTimeStartTourneyCommand final : public TableLoadingCommand<table::TourneyStartDateContract> {
    void ask(int tableId) override;
    void fill(const table::TourneyStartDateContract* answer) override;
};

// Who leaves the table of his tourney, of which this is the model, gives up his registration there.
class DestroySngGameTableCommand final : public Command {
public:
    void execute() override;

private:
    Inject<PokerGameModel> game;
    Inject<tourney::SnGTourneyGameService> registration;
};

} // namespace poker::game
