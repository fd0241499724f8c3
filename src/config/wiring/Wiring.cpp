/*
 * Tells the framework which objects, commands and mediators the program runs on. ServicesConfig
 * fills the injector: concrete classes are mapped as singletons first, then interfaces are pointed
 * at those same objects or at instances that static getters hand out. CommandsConfig ties event
 * names to the commands they start, and MediatorsConfig pairs view classes with their mediators.
 * Order matters in ServicesConfig, because several lines fetch an object while the mapping is
 * still going on, and a class must be mapped before it is fetched.
 */
#include "config/wiring/Wiring.h"

#include "achievements/AchievementService.h"
#include "ads/AdNetwork.h"
#include "ads/RewardedVideoAdsService.h"
#include "assets/AssetUtil.h"
#include "assets/locales/DeviceService.h"
#include "assets/locales/LocaleCommands.h"
#include "assets/resources/ResourceService.h"
#include "assets/resources/ResourcesModel.h"
#include "bonus/BonusService.h"
#include "bonus/MiniGamesService.h"
#include "chat/ChatBlackListService.h"
#include "chat/ChatUserService.h"
#include "collections/CollectionsService.h"
#include "collections/UserCollectionsService.h"
#include "config/ApplicationModel.h"
#include "config/ApplicationProperties.h"
#include "config/startup/InitApplication.h"
#include "config/view/ApplicationRoot.h"
#include "config/view/DebugConsole.h"
#include "config/view/MainViewContainer.h"
#include "config/view/PreloaderView.h"
#include "connection/ConnectionService.h"
#include "connection/PokerUserService.h"
#include "connection/network/DeviceStatusFactory.h"
#include "connection/network/DeviceStatusService.h"
#include "connection/session/AuthService.h"
#include "connection/session/KeepAliveService.h"
#include "connection/session/RemoteService.h"
#include "connection/session/ServerAuthModel.h"
#include "connection/session/ServerDisconnectCommand.h"
#include "connection/session/ServerReconnectCommand.h"
#include "connection/session/SessionListeners.h"
#include "foundation/device/PublicIPAddress.h"
#include "foundation/events/GameEvent.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/logging/LocaleLogManager.h"
#include "foundation/logging/SaveLogToFileCommand.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/settings/SettingsManager.h"
#include "foundation/tracking/ErrorTrackerFactory.h"
#include "game/GameService.h"
#include "game/PlayerActionService.h"
#include "gifts/GiftsService.h"
#include "gifts/UserGiftsService.h"
#include "lobby/LobbyView.h"
#include "market/ExchangeCurrencyCommand.h"
#include "notifications/NotificationService.h"
#include "popup/prompt/PromptManager.h"
#include "popup/session/SessionPopups.h"
#include "respects/RespectsService.h"
#include "respects/UserRespectsService.h"
#include "runtime/HttpClient.h"
#include "social/AccountManagers.h"
#include "social/LogoutCommand.h"
#include "social/SocialModel.h"
#include "social/SocialService.h"
#include "social/WallPostService.h"
#include "table/DeactivateGameListener.h"
#include "table/GameInfoService.h"
#include "table/GameProviderService.h"
#include "table/TableFactory.h"
#include "table/TableService.h"
#include "table/TakeLookLikeTablesCommand.h"
#include "user/LevelAndStatusService.h"
#include "user/UserApplicationModel.h"
#include "user/UserApplicationService.h"
#include "user/UserInfoService.h"
#include "user/UserService.h"
#include "user/VIPService.h"

namespace poker::config {

using foundation::ApplicationEvent;
using foundation::BonusEvent;
using foundation::GameEvent;
using foundation::PlayerEvent;
using foundation::ServerEvent;
using foundation::SocialEvent;
using foundation::UserEvent;

namespace {

// The fold over the comma operator maps the classes from left to right: mapSingletons<A,
// B>(injector) runs map<A>() and then map<B>(). An empty list maps nothing.
template <class... Classes>
void mapSingletons(Injector& injector) {
    (injector.map<Classes>().toSingleton(), ...);
}

// The player has chosen how to sign in.
class SocialAuthTypeChangeCommand final : public Command {
public:
    // The event must carry a Text, since its data is read as that type and passed on unchanged.
    void execute() override { social->auth(event->data.get<Text>()); }

private:
    // Filled by injection, so the command has to be started through a mapping of an
    // ApplicationEvent, as CommandsConfig does for ON_USER_SOCIAL_CHANGE.
    Inject<ApplicationEvent> event;
    Inject<social::SocialService> social;
};

} // namespace

// Runs in the middle of ServicesConfig::configure, after the shared singletons are mapped but
// before the interfaces there are bound. What is fetched in here can't count on those later
// bindings.
void mapPlayerServices(Injector& to) {
    mapSingletons<achievements::AchievementService, ads::RewardedVideoAdsService, bonus::BonusService,
                  bonus::MiniGamesService, chat::ChatBlackListService, chat::ChatUserService,
                  collections::CollectionsService, collections::UserCollectionsService, game::GameService,
                  game::PlayerActionService, gifts::GiftsService, gifts::UserGiftsService,
                  market::CurrencyService, notifications::NotificationService, respects::RespectsService,
                  respects::UserRespectsService, social::WallPostService, user::LevelAndStatusService,
                  user::UserApplicationService, user::UserInfoService, user::UserApplicationModel,
                  user::UserService, user::VIPService, table::DeactivateGameListener, table::GameInfoService,
                  table::GameProviderService, table::TableFactory, table::TableService>(to);
    // The interface gets the very object that the class mapping holds, so both lead to one
    // listener. This has to follow the block above, which maps the class that is fetched here.
    to.map<table::IDeactivateGameListener>().toValue(to.get<table::DeactivateGameListener>());
    // The choice is made once, during wiring. Off mobile platforms the mock is bound, so that the
    // interface can still be injected there.
    if (foundation::SystemUtil::isMobile()) {
        to.map<ads::IOfferWallAdsService>().toSingleton<ads::AdNetworkOfferWallAdsService>();
    } else {
        to.map<ads::IOfferWallAdsService>().toSingleton<ads::MockOfferWallAdsService>();
    }
}

void ServicesConfig::configure() {
    Injector& to = *injector;
    // These come first because later lines fetch PopupManager, PromptManager and SocialService to
    // bind their interfaces. A class that is fetched during wiring belongs in this list or in
    // mapPlayerServices.
    mapSingletons<ApplicationProperties, DebugConsole, HttpClient, foundation::PublicIPAddress,
                  foundation::SettingsManager, connection::ConnectionService, connection::RemoteService,
                  connection::AuthService, connection::ServerAuthModel, connection::KeepAliveService,
                  connection::LogoutService, connection::DeviceStatusService, connection::PokerUserService,
                  connection::DestroySessionListener, connection::GameBanListener,
                  connection::TechnicalWorksListener, connection::SessionListeners, assets::ResourcesModel,
                  assets::ResourceService, assets::DeviceService, social::SocialModel, social::SocialService,
                  popup::PopupManager, popup::PromptManager>(to);
    // Must stay ahead of the end of this method, where NotificationService and
    // UserApplicationModel are fetched; both are mapped in there.
    mapPlayerServices(to);
    to.map<ApplicationModel>().toEagerSingleton();
    // These objects come from static getters, not from the injector. Binding them as values makes
    // injected code and code that calls the getter directly share one instance.
    to.map<connection::IDeviceStatusManager>().toValue(connection::DeviceStatusFactory::getManager());
    to.map<foundation::ILocaleUtil>().toValue(foundation::LocaleUtil::getInstance());
    to.map<foundation::LocaleLogManager>().toValue(foundation::LocaleLogManager::getInstance());
    to.map<foundation::IErrorTracker>().toValue(foundation::ErrorTrackerFactory::getManager());
    to.map<assets::AssetUtil>().toValue(assets::AssetUtil::getInstance());
    // One popup manager under two names: state changed through the class is seen through the
    // interface too. The prompt manager and the social service are bound in the same way.
    to.map<popup::IPopupManager>().toValue(to.get<popup::PopupManager>());
    to.map<popup::IPromptManager>().toValue(to.get<popup::PromptManager>());
    to.map<popup::ISessionPopups>().toEagerSingleton<popup::SessionPopups>();
    to.map<social::ISocialService>().toValue(to.get<social::SocialService>());
    // This asks for Android and not for any mobile platform, unlike the choice of the offer wall,
    // so every other platform gets DevAccountManager.
    if (foundation::SystemUtil::isAndroid()) {
        to.map<social::IAccountManager>().toSingleton<social::AndroidAccountManager>();
    } else {
        to.map<social::IAccountManager>().toSingleton<social::DevAccountManager>();
    }
    // The result is dropped on purpose: fetching the singleton is what creates it. Without this
    // line it would hear nothing until some other class happened to ask for it.
    to.get<notifications::NotificationService>(); // it listens
    // Whoever injects ISignedInUser reads the same model that the user services can inject by its
    // class, so there is one record of the player.
    to.map<user::ISignedInUser>().toValue(to.get<user::UserApplicationModel>());
}

// ServerEvent is the class from foundation here, as the using declarations at the top say, not the
// one of the same name in connection.
void CommandsConfig::configure() {
    events->map(ApplicationEvent::INIT_APPLICATION).toCommand<InitApplicationWrapperCommand>();
    events->map(ApplicationEvent::ON_USER_SOCIAL_CHANGE).toCommand<SocialAuthTypeChangeCommand>();
    events->map(ApplicationEvent::CHANGE_LANGUAGE).toCommand<assets::ChangeLanguageCommand>();
    // The mapping is used up by the first event, so a second DESTROY_SESSION doesn't start the
    // command again through it.
    events->map(ServerEvent::DESTROY_SESSION).toCommand<connection::DestroySessionCommand>().once();
    events->map(GameEvent::SAVE_LOG_FILE).toCommand<foundation::SaveLogToFileCommand>();
    events->map(GameEvent::TAKE_LOOK_LIKE_TABLES).toCommand<table::TakeLookLikeTablesCommand>();
    events->map(SocialEvent::ON_USER_LOGOUT).toCommand<social::LogoutCommand>();
    // This command sets up its own mapping on the event map, so the events that start it are to be
    // looked for in its class.
    connection::ServerReconnectCommand::mapRetry(*events);

    events->map(PlayerEvent::PLAYER_DO_ACTION).toCommand<game::DoPlayerActionCommand>();
    events->map(UserEvent::BECOME_VIP).toCommand<user::BecomeVIPCommand>();
    events->map(UserEvent::EXCHANGE_CURRENCY).toCommand<market::ExchangeCurrencyCommand>();
    events->map(UserEvent::ON_EXCHANGE_COLLECTIONS).toCommand<collections::ExchangeCollectionCommand>();
    events->map(UserEvent::SEND_RESPECT).toCommand<respects::SendRespectCommand>();
    events->map(UserEvent::BUY_RESPECTS).toCommand<respects::BuyRespectsCommand>();
    events->map(BonusEvent::ON_COLLECT_BONUS).toCommand<bonus::CollectBonusCommand>();
    events->map(BonusEvent::ON_WHEEL_SPIN).toCommand<bonus::WheelSpinCommand>();
    events->map(BonusEvent::LAUNCH_AUTOMATE).toCommand<bonus::LaunchAutomateCommand>();
}

// The pairing goes by view class. A new view that needs a mediator has to be added here, next to
// the three session popups or the main views.
void MediatorsConfig::configure() {
    mediators->map<ApplicationRoot>().toMediator<ApplicationRootMediator>();
    mediators->map<MainViewContainer>().toMediator<MainViewContainerMediator>();
    mediators->map<PreloaderView>().toMediator<PreloaderViewMediator>();
    mediators->map<lobby::LobbyView>().toMediator<lobby::LobbyViewMediator>();
    mediators->map<popup::PopupTechnicalWorksView>().toMediator<popup::PopupTechnicalWorksViewMediator>();
    mediators->map<popup::GameBanPopupView>().toMediator<popup::GameBanPopupViewMediator>();
    mediators->map<popup::PopupDestroySession>().toMediator<popup::PopupDestroySessionMediator>();
}

} // namespace poker::config
