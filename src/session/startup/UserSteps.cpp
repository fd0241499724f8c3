#include "session/startup/UserSteps.h"

#include "ads/AdNetwork.h"
#include "ads/RewardedVideoAdsService.h"
#include "bonus/MiniGamesService.h"
#include "chat/ChatBlackListService.h"
#include "chat/ChatUserService.h"
#include "connection/providers/ChatProvider.h"
#include "connection/providers/GameProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "foundation/device/PublicIPAddress.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/events/SocialEvent.h"
#include "foundation/logging/ApplicationLogManager.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/promises/LoadSequence.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "foundation/time/TimeUtil.h"
#include "notifications/NotificationService.h"
#include "notifications/Notifications.h"
#include "player/achievements/AchievementService.h"
#include "player/collections/CollectionsService.h"
#include "player/collections/UserCollectionsService.h"
#include "player/gifts/GiftsService.h"
#include "player/gifts/UserGiftsService.h"
#include "player/respects/RespectsService.h"
#include "player/respects/UserRespectsService.h"
#include "player/user/LevelAndStatusService.h"
#include "player/user/PokerUserService.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserApplicationService.h"
#include "player/user/UserInfoService.h"
#include "player/user/VIPService.h"
#include "social/SocialService.h"
#include "social/WallPostService.h"
#include "table/GameInfoService.h"

namespace poker::session {

using foundation::SystemUtil;
using foundation::TimeUtil;

void GetMyUserInfoCommand::execute() {
    setLimit(3);
    ExecuteLimitCommand::execute();
}
void GetMyUserInfoCommand::executeInternal() {
    const char* os = SystemUtil::isIOS() ? "IOS" : SystemUtil::isAndroid() ? "ANDROID" : "PC";
    users->getMyUserInfo(responder(), social->realm(), os, foundation::EnvironmentUtil::gameVersionCode(),
                         social->userSocialModel()->email, 10);
}
Any GetMyUserInfoCommand::failure() const {
    return make<foundation::ServerError>(foundation::ServerError::GET_MY_USER_INFO);
}

void GetMyUserInfoCommand::onResult(const player::GetMyUserInfoContract* answer) {
    if (!answer || !answer->profile) throw Error("The answer has no profile");
    player::UserProfileContract profile = *answer->profile;
    profile.photoBig = social->userSocialModel()->photoBig;
    profile.photoSmall = social->userSocialModel()->photoSmall;
    foundation::CurrentDateTimeUtil::setServerUTCDateTime(answer->serverTimeMilliseconds);
    if (!answer->videoBanEndDate.empty())
        user->videoBan.set(TimeUtil::parseDateFromISO8601(answer->videoBanEndDate),
                           answer->videoBanReasonTag);
    user->setProfileModel(profile);
    user->freeNickChange = !profile.isNickWasChanged;
    if (profile.userVIPModel) user->setVipModel(*profile.userVIPModel);
    constexpr int TUTORIAL_STEPS = 4;
    if (profile.tutorialStepsPassed < TUTORIAL_STEPS)
        injector->get<player::UserInfoService>()->updateTutorialStep();
    setUpRewardedVideo(*answer);
    setUpOfferWall(answer->isPaid);
    setUpAdNetwork();
    dispatchComplete(true);
}

// Those who pay are not offered advertising.
void GetMyUserInfoCommand::setUpRewardedVideo(const player::GetMyUserInfoContract& info) {
    const auto video = injector->get<ads::RewardedVideoAdsService>();
    video->dispose();
    video->loadVideoAfterAdsView = false;
    video->sdkFactory = [id = user->globalUserId()]() -> Ref<ads::IRewardedVideoSdk> {
        if (!SystemUtil::isMobile()) return make<ads::MockRewardedVideoAdsSdk>();
        return make<ads::AdNetworkRewardedVideoSdk>(
            id, foundation::ApplicationLogManager::getLogger("AdNetworkRewardedVideoSdk"));
    };
    const auto product = make<market::AdsMarketProduct>();
    product->currency = make<player::Currency>(player::CurrencyType::CHIPS,
                                               properties->getProperty("rewardedVideoAmount").number());
    video->init(product);
    video->adsViews = info.profile->adsViews;
    const Text& lastView = info.profile->lastAdsView;
    product->lastViewDateTime = lastView.empty() ? 0 : TimeUtil::parseDateFromISO8601(lastView);
    video->setAvailable(!info.isPaid && video->isSupported());
    video->showAdDelaySeconds = ads::pauseAfterView(*properties, video->adsViews);
    if (!video->isLastAdsTimeLeft()) video->startTimer();
}

void GetMyUserInfoCommand::setUpOfferWall(bool isPaid) {
    constexpr double ADVERTISED_CHIPS = 3000000;
    const auto offerWall = injector->get<ads::IOfferWallAdsService>();
    if (!offerWall->isAvailable()) return;
    const auto product = make<market::OfferWallProduct>();
    product->currency = make<player::Currency>(player::CurrencyType::CHIPS, ADVERTISED_CHIPS);
    offerWall->init(product);
    offerWall->setAvailable(!isPaid && !SystemUtil::isIOS());
}

void GetMyUserInfoCommand::setUpAdNetwork() {
    if (!SystemUtil::isMobile() || ads::AdNetworkSdkInitializer::initialized) return;
    const Json address = Json::object({{"ip_address", injector->get<foundation::PublicIPAddress>()->IP()}});
    ads::AdNetworkSdkInitializer()
        .setUserId(user->globalUserId())
        .setOfferwallCustomParams(address)
        .setRewardedVideoServerParameters(address)
        .init(
            properties->getProperty(SystemUtil::isAndroid() ? "adNetworkAppId" : "adNetworkIosAppId").text(),
            {"rewardedvideo", "offerwall"});
}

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
        AsyncCommand::execute();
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

// The first lobby, until there are tables to come back to.
class CreateLobbyCommand final : public Command {
public:
    void execute() override { bus->raise(foundation::ApplicationEvent::CREATE_LOBBY); }

private:
    Inject<EventDispatcher> bus;
};

// New guests are told that they can sign in with a network.
class ShowGuestUserAuthNotificationCommand final : public Command {
public:
    void execute() override {
        if (social->realm() == "GUEST" && user->isFirstGameSession)
            notifications->addNotification<notifications::NotificationSocialAuthGuest>();
    }

private:
    Inject<social::SocialService> social;
    Inject<player::UserApplicationModel> user;
    Inject<notifications::NotificationService> notifications;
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

// Everything is loaded anew, also for a player who was only away: what was told meanwhile is lost.
void InitUserCommand::execute() {
    AsyncCommand::execute();
    const auto player = injector->get<player::UserApplicationModel>();
    make<foundation::LoadSequence>(this)
        ->add([player] { return player->currencies().refresh(); })
        .add([this] {
            const auto currencies = injector->get<player::CurrencyService>();
            currencies->subscribeOnGameCurrency();
            currencies->subscribeCurrencyObtain();
        })
        .add([player] { return player->loadAchievementsAnew(); })
        .add([this] { injector->get<player::AchievementService>()->subscribeOnAchievementProgress(); })
        .add([player] { return player->collections().getCollections(false); })
        .add([this] { injector->get<player::UserCollectionsService>()->subscribeOnGetCollectionItem(); })
        .add([player] { return player->respects().getRespects(false); })
        .add([this] { injector->get<player::UserRespectsService>()->subscribeOnRespectsUpdate(); })
        .add([player] { return player->respects().getAvailableRespects(false); })
        .add([this] { injector->get<player::UserRespectsService>()->subscribeOnAvailableRespectsUpdate(); })
        .add([this] { return injector->get<chat::ChatUserService>()->getChatUser(false); })
        .add([this] { return injector->get<chat::ChatBlackListService>()->getUserBlackList(false); })
        .add([this] { subscribe(); })
        .run()
        .then(bind(this, [this] { dispatchComplete(true); }), bind(this, [this](const Ref<Error>& error) {
                  logger->warn("init error: {0}", error->text());
                  dispatchComplete(false);
              }));
}

void InitUserCommand::subscribe() {
    constexpr int MAIN_ROOM = 1000;
    const auto chat = injector->get<connection::ChatProvider>();
    injector->get<connection::GameProvider>()->subscribeOnRoomUpdate("HOLDEM", "SIT_N_GO", "ALL").execute();
    injector->get<chat::ChatUserService>()->addViolationsUserListener();
    chat->subscribeMainChat().execute();
    chat->getRoomLastMessages(MAIN_ROOM).execute();
    injector->get<player::UserGiftsService>()->subscribeOnAcceptGift();
    injector->get<player::LevelAndStatusService>()->subscribeOnLevelProgress();
    const auto account = injector->get<player::UserApplicationService>();
    account->subscribeOnOurSocialProfileUnlocked();
    account->subscribeOnVisitBonus();
    injector->get<connection::PokerUserProvider>()->getMissedNotifications().execute();
}

void LoadApplicationAfterInitCommand::prepare() {
    add<CreateLobbyCommand>();
    add<ShowGuestUserAuthNotificationCommand>();
}

void LoadApplicationAfterInitCommand::execute() {
    bus->listen(foundation::SocialEvent::ON_USER_LOGOUT, this, [this] { cancel(); });
    registerCompleteCallback(bind(this, &LoadApplicationAfterInitCommand::onEnd));
    SequenceMacro::execute();
}

void LoadApplicationAfterInitCommand::onEnd() {
    endSubscriptions();
    injector->get<player::VIPService>()->subscribeOnUpdate();
    injector->get<ads::RewardedVideoAdsService>()->loadVideo();
}

} // namespace poker::session
