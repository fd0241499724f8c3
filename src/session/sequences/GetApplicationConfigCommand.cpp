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

template <auto load>
struct OwnerOf;
template <class Service, class Result, Result (Service::*load)()>
struct OwnerOf<load> {
    using Type = Service;
};

// A catalogue that the game can't do without: PrepareCatalogueCommand<&GiftsService::getGiftsConfig>.
template <auto load>
class PrepareCatalogueCommand final : public foundation::AsyncCommand {
public:
    void execute() override {
        (service.get()->*load)().then(
            bind(this, [this] { dispatchComplete(true); }), bind(this, [this](const Ref<Error>& error) {
                logger->error("a catalogue is missing: {0}", error->text());
                dispatchComplete(false, make<foundation::ServerError>(foundation::ServerError::GET_CONFIG));
            }));
    }

private:
    Inject<typename OwnerOf<load>::Type> service;
    Inject<ILogger> logger;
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
