#include "game/flow/LeaveGameCommand.h"

#include "assets/resources/BundleCommands.h"
#include "bonus/ShowDailyBonusCommand.h"
#include "foundation/events/ApplicationEvent.h"
#include "game/PlayerActionService.h"
#include "game/flow/CreateGameCommand.h"
#include "game/flow/EntryGamePointData.h"
#include "game/flow/SeatCommands.h"
#include "game/flow/TourneyLoading.h"
#include "lobby/popups/FirstPopups.h"
#include "popup/ClearPopupsCommand.h"
#include "table/IDeactivateGameListener.h"
#include "tourney/RegistrationCommands.h"
#include "tourney/TourneyService.h"
#include "video/ITableVideoService.h"

namespace poker::game {

using foundation::ApplicationEvent;

namespace {

class BackToEntryPointCommand final : public Command {
public:
    void execute() override { from->reopen(); }

private:
    Inject<EntryGamePointData> from;
};

} // namespace

void DestroyCurrentPokerGameCommand::prepare() {
    game_ = current->get();
    if (!game_) throw Error("There is no open table to close");
    video->destroy();
    tourneys->removeOnGameNotification();
    add<UnSubscribeOnGameUpdateCommand>().withPayloads(game_);
    if (!ignoreLeavePlace) add<LeavePlaceCommand>().withPayloads(game_);
}

void DestroyCurrentPokerGameCommand::execute() {
    logger->debug("execute: {0}", game_->table().id());
    registerCompleteCallback(bind(this, &DestroyCurrentPokerGameCommand::onEnd));
}

void DestroyCurrentPokerGameCommand::onEnd(bool isSuccessful) {
    logger->debug("complete: {0}", isSuccessful);
    current->forget(*game_);
    game_->destroy();
}

void GiveUpGameCommand::execute() {
    const Ref<PokerGameModel> game = current->get();
    // A tourney's seat is paid for, and may wait for the start.
    if (!game->table().isTourney()) actions->freePlayer(game->table().id());
    commands->run<DestroyCurrentPokerGameCommand>(payload(true).withName("ignoreLeavePlace"));
}

void CreateLobbyCommand::prepare() {
    add<assets::LoadLobbyAssetsCommand>();
}

void CreateLobbyCommand::execute() {
    logger->debug("execute");
    registerCompleteCallback(bind(this, [this] {
        if (!*current) bus->raise(ApplicationEvent::CREATE_LOBBY); // a tourney may have called him meanwhile
    }));
}

void LeaveGameCommand::prepare() {
    closeEntry(); // or entering a table now would end in the lobby
    const Ref<PokerGameModel> game = current->get();
    deactivation->stop();
    commands->run<popup::ClosePopupsCommand>();
    add<DestroySngGameTableCommand>().withPayloads(game).withGuards<tourney::HasRegistrationGuard>();
    add<DestroyCurrentPokerGameCommand>();
    add<CreateLobbyCommand>();
    add<bonus::ShowDailyBonusCommand>();
    add<lobby::ShowRateUsPopupCommand>();
    if (game->entryPointData) add<BackToEntryPointCommand>().withPayloads(game->entryPointData);
}

void LeaveGameCommand::execute() {
    cover();
}

} // namespace poker::game
