#include "config/startup/UserSteps.h"

#include "achievements/AchievementService.h"
#include "ads/AdNetwork.h"
#include "ads/RewardedVideoAdsService.h"
#include "bonus/MiniGamesService.h"
#include "chat/ChatBlackListService.h"
#include "chat/ChatUserService.h"
#include "collections/CollectionsService.h"
#include "collections/UserCollectionsService.h"
#include "config/ApplicationProperties.h"
#include "config/EnvironmentUtil.h"
#include "connection/PokerUserService.h"
#include "connection/providers/ChatProvider.h"
#include "connection/providers/GameProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "foundation/device/PublicIPAddress.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/events/SocialEvent.h"
#include "foundation/logging/ApplicationLogManager.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/promises/LoadSequence.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "foundation/time/TimeUtil.h"
#include "gifts/GiftsService.h"
#include "gifts/UserGiftsService.h"
#include "notifications/NotificationService.h"
#include "notifications/Notifications.h"
#include "respects/RespectsService.h"
#include "respects/UserRespectsService.h"
#include "social/SocialService.h"
#include "social/WallPostService.h"
#include "table/GameInfoService.h"
#include "user/LevelAndStatusService.h"
#include "user/UserApplicationModel.h"
#include "user/UserApplicationService.h"
#include "user/UserInfoService.h"
#include "user/VIPService.h"

namespace poker::config {

using foundation::SystemUtil;
using foundation::TimeUtil;

void GetMyUserInfoCommand::execute() {
    setLimit(3);
    ExecuteLimitCommand::execute();
}
void GetMyUserInfoCommand::executeInternal() {
    const char* os = SystemUtil::isIOS() ? "IOS" : SystemUtil::isAndroid() ? "ANDROID" : "PC";
    users->getMyUserInfo(responder(), social->realm(), os, EnvironmentUtil::gameVersionCode(),
                         social->userSocialModel()->email, 10);
}
Any GetMyUserInfoCommand::failure() const {
    return make<ServerError>(ServerError::GET_MY_USER_INFO);
}

void GetMyUserInfoCommand::onResult(const user::GetMyUserInfoContract* answer) {
    if (!answer || !answer->profile) throw Error("The answer has no profile");
    user::UserProfileContract profile = *answer->profile;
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
        injector->get<user::UserInfoService>()->updateTutorialStep();
    setUpRewardedVideo(*answer);
    setUpOfferWall(answer->isPaid);
    setUpAdNetwork();
    dispatchComplete(true);
}

// Those who pay are not offered advertising.
void GetMyUserInfoCommand::setUpRewardedVideo(const user::GetMyUserInfoContract& info) {
    const auto video = injector->get<ads::RewardedVideoAdsService>();
    video->dispose();
    video->loadVideoAfterAdsView = false;
    video->sdkFactory = [id = user->globalUserId()]() -> Ref<ads::IRewardedVideoSdk> {
        if (!SystemUtil::isMobile()) return make<ads::MockRewardedVideoAdsSdk>();
        return make<ads::AdNetworkRewardedVideoSdk>(
            id, foundation::ApplicationLogManager::getLogger("AdNetworkRewardedVideoSdk"));
    };
    const auto product = make<market::AdsMarketProduct>();
    product->currency = make<market::Currency>(market::CurrencyType::CHIPS,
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
    product->currency = make<market::Currency>(market::CurrencyType::CHIPS, ADVERTISED_CHIPS);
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
        (service.get()->*load)().then(bind(this, [this] { dispatchComplete(true); }),
                                      bind(this, [this](const Ref<Error>& error) {
                                          logger->error("a catalogue is missing: {0}", error->text());
                                          dispatchComplete(false, make<ServerError>(ServerError::GET_CONFIG));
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
    Inject<user::UserApplicationModel> user;
    Inject<notifications::NotificationService> notifications;
};

} // namespace

void GetApplicationConfigCommand::prepare() {
    setAtomic(false);
    add<PrepareCatalogueCommand<&gifts::GiftsService::getGiftsConfig>>();
    add<PrepareCatalogueCommand<&collections::CollectionsService::getCollectionsConfig>>();
    add<PrepareCatalogueCommand<&achievements::AchievementService::loadAchievementsConfig>>();
    add<PrepareCatalogueCommand<&user::LevelAndStatusService::loadConfig>>();
    add<PrepareCatalogueCommand<&user::VIPService::loadVIPConfig>>();
    add<PrepareCatalogueCommand<&table::GameInfoService::getTableBlinds>>();
    add<PrepareCatalogueCommand<&respects::RespectsService::loadConfigs>>();
    add<PrepareCatalogueCommand<&social::WallPostService::loadConfigs>>();
    add<bonus::InitWheelOfFortuneCommand>();
    add<PrepareCatalogueCommand<&chat::ChatBlackListService::getBanReasons>>();
    registerCompleteCallback(
        bind(this, [this](bool isSuccessful) { logger->info("complete: {0}", isSuccessful); }));
}

// Everything is loaded anew, also for a player who was only away: what was told meanwhile is lost.
void InitUserCommand::execute() {
    AsyncCommand::execute();
    const auto player = injector->get<user::UserApplicationModel>();
    make<foundation::LoadSequence>(this)
        ->add([player] { return player->currencies().refresh(); })
        .add([this] {
            const auto currencies = injector->get<market::CurrencyService>();
            currencies->subscribeOnGameCurrency();
            currencies->subscribeCurrencyObtain();
        })
        .add([player] { return player->loadAchievementsAnew(); })
        .add([this] { injector->get<achievements::AchievementService>()->subscribeOnAchievementProgress(); })
        .add([player] { return player->collections().getCollections(false); })
        .add([this] { injector->get<collections::UserCollectionsService>()->subscribeOnGetCollectionItem(); })
        .add([player] { return player->respects().getRespects(false); })
        .add([this] { injector->get<respects::UserRespectsService>()->subscribeOnRespectsUpdate(); })
        .add([player] { return player->respects().getAvailableRespects(false); })
        .add([this] { injector->get<respects::UserRespectsService>()->subscribeOnAvailableRespectsUpdate(); })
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
    injector->get<gifts::UserGiftsService>()->subscribeOnAcceptGift();
    injector->get<user::LevelAndStatusService>()->subscribeOnLevelProgress();
    const auto account = injector->get<user::UserApplicationService>();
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
    injector->get<user::VIPService>()->subscribeOnUpdate();
    injector->get<ads::RewardedVideoAdsService>()->loadVideo();
}

} // namespace poker::config
