#include "game/flow/EnterGameCommand.h"

#include "assets/resources/BundleCommands.h"
#include "foundation/locale/ILocaleUtil.h"
#include "game/flow/CreateGameCommand.h"
#include "game/flow/EntryGamePointData.h"
#include "game/flow/LeaveGameCommand.h"
#include "game/flow/ResumeSeatCommand.h"
#include "game/flow/TableLookups.h"
#include "popup/ClearPopupsCommand.h"
#include "table/EnterGameTablePayload.h"

namespace poker::game {

using foundation::EnterGameEvent;

void EnterGameCommand::map(EventCommandMap& events) {
    events.map(EnterGameEvent::ENTER_GAME).toCommand<EnterGameCommand>().once();
}
void EnterGameCommand::unmap(EventCommandMap& events) {
    events.unmap(EnterGameEvent::ENTER_GAME).fromCommand<EnterGameCommand>();
}

void EnterGameCommand::prepare() {
    if (popups) popups->closeAll(false);
    game_ = injector->create<PokerGameModel>();
    game_->entryPointData = event->entryData();
    setAtomic(false);
    add<TakeTableCommand>().withPayloads(event->tablePayload(), game_);
    add<DestroyCurrentPokerGameCommand>().withGuards<NeedCurrentPokerGameGuard>();
    add<CreateGameCommand>().withPayloads(game_);
    add<popup::ClearPopupsCommand>();
    add<assets::DisposeLobbyAssets>();
    add<assets::DisposeMiniGamesAssetsCommand>();
}

void EnterGameCommand::execute() {
    cover();
}

void EnterGameCommand::onEnd(bool isSuccessful, const Any& data) {
    const auto deferred = event->deferred();
    if (isSuccessful) {
        if (deferred) deferred->resolve(game_);
        commands->run<ResumeSeatCommand>(game_);
        return;
    }
    Ref<Error> error = data.object<EnterGameError>();
    if (!error) error = make<EnterGameError>(locale->getPhrase("Errors.tableLoadError"));
    prompts->showPrompt(error->message(), popup::PromptIcon::ERROR);
    if (!*current) commands->run<CreateLobbyCommand>();
    if (deferred) deferred->reject(error);
}

} // namespace poker::game
