#include "lobby/preview/LobbyPreview.h"

#include "foundation/events/ApplicationEvent.h"
#include "game/GameService.h"
#include "game/flow/TableLoading.h"
#include "game/flow/TableLookups.h"
#include "game/view/IGameObjectDescriptor.h"
#include "lobby/preview/LobbyPokerGameModel.h"
#include "mvc/RememberedEvents.h"
#include "table/EnterGameTablePayload.h"
#include "video/ITableVideoService.h"

namespace poker::lobby {

using foundation::ApplicationEvent;

namespace {

// The streams of a preview come and go without a word about their quality.
class WebCamStreamsBehaviourService final : public Object, public video::IStreamsBehaviourService {
public:
    bool connected() const override { return true; }
    void start() override {}
    void stop() override {}
    void destroy() override {}
};

void closeTable(game::GameService& services, LobbyPokerGameModel& preview) {
    if (preview.isGameValid() && preview.hasTable()) {
        services.unSubscribeOnGameTopic(preview.table().id());
        services.removeGameListeners(preview);
    }
    preview.destroy();
}

} // namespace

void EnterLobbyPokerGameCommand::prepare() {
    preview_ = injector->create<LobbyPokerGameModel>();
    const Ref<game::PokerGameModel> game = preview_;
    setAtomic(false);
    add<game::TakeTableCommand>().withPayloads(wanted.ref(), game);
    add<game::SubscribeOnGameCommand>().withPayloads(game);
    add<game::GetTablePlayersCommand>().withPayloads(game);
}

void EnterLobbyPokerGameCommand::execute() {
    logger->debug("execute");
    commands->run<DestroyCurrentLobbyPokerGameCommand>();
    loading_ = Weak<EnterLobbyPokerGameCommand>(this);
    registerCompleteCallback(bind(this, &EnterLobbyPokerGameCommand::onEnd));
    bus->raise(ApplicationEvent::CHANGE_WEBCAM_POKER_GAME);
}

void EnterLobbyPokerGameCommand::onEnd(bool isSuccessful) {
    logger->debug("complete, status: {0}", isSuccessful);
    loading_ = nullptr;
    if (!isSuccessful) {
        closeTable(*services, *preview_);
        return opening->reject(make<Error>("Enter game error"));
    }
    services->addPlayersListeners(*preview_);
    video->prepare(preview_, make<WebCamStreamsBehaviourService>());
    video->getAllStreams();
    preview_->metaTable = layouts->determinePreferredMetaTable(preview_->places().placesCount(), true, false);
    remembered->remember(ApplicationEvent::CREATE_WEBCAM_POKER_GAME);
    bus->raise(ApplicationEvent::CREATE_WEBCAM_POKER_GAME, preview_);
    opening->resolve(preview_);
}

void EnterLobbyPokerGameCommand::cancel() {
    const bool wasRunning = isRunning();
    SequenceMacro::cancel();
    if (wasRunning) closeTable(*services, *preview_);
}

void DestroyCurrentLobbyPokerGameCommand::execute() {
    if (const auto loading = EnterLobbyPokerGameCommand::loading_.lock()) loading->cancel();
    const auto event = remembered->last(ApplicationEvent::CREATE_WEBCAM_POKER_GAME);
    if (!event) return;
    const auto preview = event->data.object<LobbyPokerGameModel>();
    logger->debug("execute: {0}", preview->table().id());
    remembered->drop(ApplicationEvent::CREATE_WEBCAM_POKER_GAME);
    video->destroy();
    closeTable(*services, *preview);
}

} // namespace poker::lobby
