#include "game/flow/RestoreGame.h"

#include "assets/resources/BundleCommands.h"
#include "connection/ConnectionService.h"
#include "connection/messaging/RequestCommand.h"
#include "connection/providers/PokerUserProvider.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/locale/ILocaleUtil.h"
#include "game/flow/CreateGameCommand.h"
#include "game/flow/LeaveGameCommand.h"
#include "game/flow/ResumeSeatCommand.h"
#include "game/flow/TableLookups.h"
#include "player/currencies/Currency.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/user/UserApplicationModel.h"
#include "popup/IPromptManager.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "tourney/SnGTourneyGameService.h"
#include "tourney/ValidateRegisterSnGCommand.h"

namespace poker::game {

using foundation::ApplicationEvent;
using table::EnterGameEvent;

namespace {

// How many chips the player wants to bring.
class KeepReBuyCommand final : public Command {
public:
    void execute() override {
        const Ref<PokerGameModel> old = current->get();
        if (!old) return;
        game->autoReBuyAmount = old->autoReBuyAmount;
        game->delayReBuyAmount = old->delayReBuyAmount;
    }

private:
    Inject<PokerGameModel> game; // the new one
    Inject<CurrentGame> current;
};

// The server tells all that the player has missed, and then answers.
class HearMissedNewsCommand final : public connection::RequestCommand<> {
public:
    void executeInternal() override {
        provider->getMissedNotifications().addResponder(responder()).timeOut(5).execute();
    }

private:
    void onResult(const Json*) override { dispatchComplete(true); }
    Inject<connection::PokerUserProvider, LATE> provider;
};

} // namespace

void RestoreGameCommand::prepare() {
    closeEntry();
    before->isKept = false; // whatever another session has lost
    game_ = injector->create<PokerGameModel>();
    const auto hasTable = [game = game_] { return game->hasTable(); };
    setAtomic(false);
    add<TakeCurrentTableCommand>().withPayloads(game_);
    add<CreateGameCommand>().withPayloads(game_).withGuards(hasTable);
    add<assets::DisposeLobbyAssets>().withGuards(hasTable);
}

void RestoreGameCommand::onEnd(bool isSuccessful, const Any&) {
    if (isSuccessful && game_->hasTable()) commands->run<ResumeSeatCommand>(game_);
    followTourney();
}

void RestoreCurrentGameCommand::prepare() {
    const Ref<PokerGameModel> old = current->get();
    if (!old) throw Error("There is no open table to restore");
    game_ = injector->create<PokerGameModel>();
    setAtomic(false);
    add<RestoreCurrentTableCommand>().withPayloads(game_, payload(old->table().id()).withName("tableId"));
    add<KeepReBuyCommand>().withPayloads(game_);
    add<DestroyCurrentPokerGameCommand>()
        .withPayloads(payload(true).withName("ignoreLeavePlace"))
        .withGuards<NeedCurrentPokerGameGuard>();
    add<CreateGameCommand>().withPayloads(game_);
}

void RestoreCurrentGameCommand::execute() {
    cover();
}

void RestoreCurrentGameCommand::onEnd(bool isSuccessful, const Any&) {
    if (isSuccessful) {
        commands->run<ResumeSeatCommand>(game_);
    } else if (!*current) {
        returnToLobby();
    }
}

void RestoreGameAfterReconnectCommand::prepare() {
    closeEntry();
    lost_ = current->get();
    if (!std::exchange(before->isKept, true)) {
        before->hasSeat = lost_ && lost_->mePokerPlayerIsSitting() && !lost_->table().isTourney();
        registration->isForgotten = false;
    }
    add<tourney::ValidateRegisterSnGCommand>();
    add<HearMissedNewsCommand>().withGuards([this] { return registration->isForgotten; });
    if (lost_) add<RestoreCurrentGameCommand>();
}

void RestoreGameAfterReconnectCommand::unblock() {
    // Lost again, it is the next reconnect's.
    if (connection->isConnected()) bus->raise(ApplicationEvent::HIDE_NETWORK_ERROR_VIEW);
}

void RestoreGameAfterReconnectCommand::onEnd(bool, const Any&) {
    if (!connection->isConnected()) return;
    tellLosses();
    before->isKept = false;
    if (lost_ && current->get() == lost_) {
        commands->run<GiveUpGameCommand>();
        returnToLobby();
    } else if (!lost_ || *current) { // or he is on his way to the lobby
        followTourney();
    }
}

// In one notice. A finished tourney has a window of its own.
void RestoreGameAfterReconnectCommand::tellLosses() const {
    const Ref<PokerGameModel> game = current->get();
    const bool hasSeat = game && game != lost_ && game->mePokerPlayer();
    std::string text;
    const auto tell = [&](const char* key) { text += (text.empty() ? "" : ". ") + locale->getPhrase(key); };
    if (before->hasSeat && !hasSeat) tell("Errors.seatGone");
    if (registration->isForgotten) tell("Errors.tourneyGone");
    if (text.empty()) return;
    if (user->currencies().amountOf(player::CurrencyType::CHIPS) > before->chips) tell("Errors.chipsAreBack");
    prompts->showPrompt(text, popup::PromptIcon::WARNING);
}

void CheckCurrentGameAndReplace::prepare() {
    logger->debug("execute");
    add<GetMyCurrentTableCommand>()
        .withPayloads(payload(user->globalUserId()).withName("guid"))
        .withCompleteHandler(bind(this, &CheckCurrentGameAndReplace::onFound));
}

void CheckCurrentGameAndReplace::onFound(bool isSuccessful, const Any& data) {
    const auto* table = data.find<table::TableContract>();
    if (!table) return logger->warn("invalid data, success: {0}", isSuccessful);
    const Ref<PokerGameModel> game = current->get();
    if ((game && game->table().id() == table->id) || table->id == failedTableId)
        return logger->debug("validate table complete");
    logger->warn("validate table: {0}", table->id);
    bus->raise(EnterGameEvent::ENTER_GAME, table::EnterGameTablePayload::withCriteria(
                                               table::TableCriteria::withGUID(user->globalUserId())));
}

} // namespace poker::game
