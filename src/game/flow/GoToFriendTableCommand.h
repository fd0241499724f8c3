#pragma once

#include "game/flow/EntryGamePointData.h"
#include "mvc/Command.h"
#include "popup/Windows.h"
#include "tourney/LeaveTourneyOpening.h"

namespace poker::tourney {
class SnGTourneyGameService;
}

namespace poker::game {

class CurrentGame;

// To the table where a friend sits, or to the window of his tourney. The payloads: his model as a friend, and
// the window to come back to.
class GoToFriendTableCommand final : public Command {
public:
    void execute() override;

private:
    void goToTable();
    void goToTourney();

    Inject<player::UserFriendModel> person;
    Inject<EntryGamePointData, OPTIONAL> from;
    Inject<CurrentGame> current;
    Inject<EventDispatcher> bus;
    Inject<popup::Window<tourney::LeaveTourneyOpening>> leaving;
    Inject<popup::Window<popup::RegisteredTourneyOpening>> registered;
    Inject<popup::Window<popup::TourneyInfoOpening>> info;
    Inject<tourney::SnGTourneyGameService> registration;
};

} // namespace poker::game
