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

// Waits for a catalogue that the game can't do without.
class PrepareCatalogueCommand final : public foundation::AsyncCommand {
public:
    void execute() override {
        Promise<>(catalogue).then(
            bind(this, [this] { dispatchComplete(true); }), bind(this, [this](const Ref<Error>& error) {
                logger->error("a catalogue is missing: {0}", error->text());
                dispatchComplete(false, make<foundation::ServerError>(foundation::ServerError::GET_CONFIG));
            }));
    }

private:
    InjectValue<Promise<>> catalogue;
    Inject<ILogger> logger;
};

} // namespace

template <class Service, class Result>
void GetApplicationConfigCommand::add(Result (Service::*load)()) {
    const Promise<> catalogue = (injector->get<Service>().get()->*load)();
    AbstractMacro::add<PrepareCatalogueCommand>().withPayloads(catalogue);
}

// All but the wheel's are asked for at once, and waited for in this order.
void GetApplicationConfigCommand::prepare() {
    setAtomic(false);
    add(&player::GiftsService::getGiftsConfig);
    add(&player::CollectionsService::getCollectionsConfig);
    add(&player::AchievementService::loadAchievementsConfig);
    add(&player::LevelAndStatusService::loadConfig);
    add(&player::VIPService::loadVIPConfig);
    add(&table::GameInfoService::getTableBlinds);
    add(&player::RespectsService::loadConfigs);
    add(&social::WallPostService::loadConfigs);
    AbstractMacro::add<bonus::InitWheelOfFortuneCommand>();
    add(&chat::ChatBlackListService::getBanReasons);
    registerCompleteCallback(
        bind(this, [this](bool isSuccessful) { logger->info("complete: {0}", isSuccessful); }));
}

} // namespace poker::session
