#include "session/sequences/GetApplicationConfigCommand.h"

#include "bonus/MiniGamesService.h"
#include "chat/ChatBlackListService.h"
#include "foundation/errors/StartupErrors.h"
#include "player/achievements/AchievementService.h"
#include "player/collections/CollectionsService.h"
#include "player/gifts/GiftsService.h"
#include "player/respects/RespectsService.h"
#include "player/user/LevelAndStatusService.h"
#include "player/user/VIPService.h"
#include "social/WallPostService.h"
#include "table/GameInfoService.h"

namespace poker::session {

namespace {

class CatalogueCommand : public foundation::AsyncCommand {
protected:
    void waitFor(Promise<> catalogue) {
        catalogue.then(
            bind(this, [this] { dispatchComplete(true); }), bind(this, [this](const Ref<Error>& error) {
                logger->error("a catalogue is missing: {0}", error->text());
                dispatchComplete(false, make<foundation::ServerError>(foundation::ServerError::GET_CONFIG));
            }));
    }

    Inject<Injector> injector;
    Inject<ILogger> logger;
};

// A catalogue that the game can't do without: PrepareCatalogueCommand<&GiftsService::getGiftsConfig>.
template <auto load>
class PrepareCatalogueCommand final : public CatalogueCommand {
public:
    void execute() override { waitFor(loaded(load)); }

private:
    template <class Service, class Result>
    Result loaded(Result (Service::*operation)()) {
        return (injector->get<Service>().get()->*operation)();
    }
};

} // namespace

void GetApplicationConfigCommand::prepare() {
    setAtomic(false);
    add<PrepareCatalogueCommand<&player::GiftsService::getGiftsConfig>>();
    add<PrepareCatalogueCommand<&player::CollectionsService::getCollectionsConfig>>();
    add<PrepareCatalogueCommand<&player::AchievementService::loadAchievementsConfig>>();
    add<PrepareCatalogueCommand<&player::LevelAndStatusService::loadConfig>>();
    add<PrepareCatalogueCommand<&player::VIPService::loadVIPConfig>>();
    add<PrepareCatalogueCommand<&table::GameInfoService::getTableBlinds>>();
    add<PrepareCatalogueCommand<&player::RespectsService::loadConfigs>>();
    add<PrepareCatalogueCommand<&social::WallPostService::loadConfigs>>();
    add<bonus::InitWheelOfFortuneCommand>();
    add<PrepareCatalogueCommand<&chat::ChatBlackListService::getBanReasons>>();
    registerCompleteCallback(
        bind(this, [this](bool isSuccessful) { logger->info("complete: {0}", isSuccessful); }));
}

} // namespace poker::session
