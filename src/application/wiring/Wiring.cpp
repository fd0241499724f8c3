/*
 * Fills the maps by which the program finds its parts: classes in the injector, commands by event,
 * mediators by view. The services come in an order that matters. Plain singletons are mapped
 * first, because later rows take some of them out of the injector with get and offer the same
 * object under an interface. A row with toSingleton only says what to build, while a row with get
 * or getInstance fetches an object while configure runs. Commands and mediators are plain tables,
 * and their rows don't lean on each other.
 */
#include "application/wiring/Wiring.h"

#include "ads/AdNetwork.h"
#include "ads/RewardedVideoAdsService.h"
#include "application/SaveLogToFileCommand.h"
#include "application/view/ApplicationRoot.h"
#include "application/view/DebugConsole.h"
#include "application/view/MainViewContainer.h"
#include "application/view/PreloaderView.h"
#include "assets/AssetUtil.h"
#include "assets/locales/DeviceService.h"
#include "assets/locales/LocaleCommands.h"
#include "assets/resources/ResourceService.h"
#include "assets/resources/ResourcesModel.h"
#include "bonus/BonusService.h"
#include "bonus/MiniGamesService.h"
#include "chat/ChatBlackListService.h"
#include "chat/ChatUserService.h"
#include "connection/ConnectionService.h"
#include "connection/network/DeviceStatusFactory.h"
#include "connection/network/DeviceStatusService.h"
#include "foundation/device/PublicIPAddress.h"
#include "foundation/events/GameEvent.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/logging/LocaleLogManager.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/settings/SettingsManager.h"
#include "foundation/tracking/ErrorTrackerFactory.h"
#include "game/GameService.h"
#include "game/PlayerActionService.h"
#include "lobby/LobbyView.h"
#include "notifications/NotificationService.h"
#include "player/achievements/AchievementService.h"
#include "player/collections/CollectionsService.h"
#include "player/collections/UserCollectionsService.h"
#include "player/currencies/ExchangeCurrencyCommand.h"
#include "player/gifts/GiftsService.h"
#include "player/gifts/UserGiftsService.h"
#include "player/respects/RespectsService.h"
#include "player/respects/UserRespectsService.h"
#include "player/user/LevelAndStatusService.h"
#include "player/user/PokerUserService.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserApplicationService.h"
#include "player/user/UserInfoService.h"
#include "player/user/UserService.h"
#include "player/user/VIPService.h"
#include "popup/prompt/PromptManager.h"
#include "runtime/HttpClient.h"
#include "session/AuthService.h"
#include "session/KeepAliveService.h"
#include "session/LogoutCommand.h"
#include "session/RemoteService.h"
#include "session/ServerAuthModel.h"
#include "session/ServerDisconnectCommand.h"
#include "session/ServerReconnectCommand.h"
#include "session/SessionListeners.h"
#include "session/popups/SessionPopups.h"
#include "session/startup/InitApplication.h"
#include "social/AccountManagers.h"
#include "social/SocialModel.h"
#include "social/SocialService.h"
#include "social/WallPostService.h"
#include "table/DeactivateGameListener.h"
#include "table/GameInfoService.h"
#include "table/GameProviderService.h"
#include "table/TableFactory.h"
#include "table/TableService.h"
#include "table/TakeLookLikeTablesCommand.h"
#include "theme/ApplicationModel.h"

namespace poker::application {

using foundation::ApplicationEvent;
using foundation::BonusEvent;
using foundation::GameEvent;
using foundation::PlayerEvent;
using foundation::ServerEvent;
using foundation::SocialEvent;
using foundation::UserEvent;

namespace {

// The fold over the comma maps the classes from left to right, each as a singleton under its own
// type. A class that is also wanted under an interface needs a row of its own.
template <class... Classes>
void mapSingletons(Injector& injector) {
    (injector.map<Classes>().toSingleton(), ...);
}

// The player has chosen how to sign in.
class SocialAuthTypeChangeCommand final : public Command {
public:
    // The event has to carry the chosen way to sign in as a Text, because the data is read as
    // exactly that type and handed on to auth.
    void execute() override { social->auth(event->data.get<Text>()); }

private:
    // The event that started this command, injected like a service; its data is the command's only
    // input.
    Inject<ApplicationEvent> event;
    Inject<social::SocialService> social;
};

} // namespace

// Apart from ServicesConfig, so that the player's data can be wired into an injector without the
// rest of the program's rows. It takes any injector, but what these services are injected with has
// to be mapped by the caller.
void mapPlayerServices(Injector& to) {
    mapSingletons<player::AchievementService, ads::RewardedVideoAdsService, bonus::BonusService,
                  bonus::MiniGamesService, chat::ChatBlackListService, chat::ChatUserService,
                  player::CollectionsService, player::UserCollectionsService, game::GameService,
                  game::PlayerActionService, player::GiftsService, player::UserGiftsService,
                  player::CurrencyService, notifications::NotificationService, player::RespectsService,
                  player::UserRespectsService, social::WallPostService, player::LevelAndStatusService,
                  player::UserApplicationService, player::UserInfoService, player::UserApplicationModel,
                  player::UserService, player::VIPService, table::DeactivateGameListener,
                  table::GameInfoService, table::GameProviderService, table::TableFactory,
                  table::TableService>(to);
    // Two names for one object: get fetches the singleton mapped above, and the interface is tied
    // to that very instance. With toSingleton here, the interface could end up with a second
    // listener that has its own state. The price is that the listener is fetched now and not at
    // its first use.
    to.map<table::IDeactivateGameListener>().toValue(to.get<table::DeactivateGameListener>());
    // The choice is made once, while wiring. Those who ask for the interface don't learn whether
    // they got the ad network or the mock, so neither needs a platform check of its own.
    if (foundation::SystemUtil::isMobile()) {
        to.map<ads::IOfferWallAdsService>().toSingleton<ads::AdNetworkOfferWallAdsService>();
    } else {
        to.map<ads::IOfferWallAdsService>().toSingleton<ads::MockOfferWallAdsService>();
    }
}

// Works from the classes to the interfaces: first the singletons, then the player's services, then
// the rows that reuse them. A new row that calls get belongs below the row that maps its class.
void ServicesConfig::configure() {
    Injector& to = *injector;
    mapSingletons<foundation::ApplicationProperties, DebugConsole, HttpClient, foundation::PublicIPAddress,
                  foundation::SettingsManager, connection::ConnectionService, session::RemoteService,
                  session::AuthService, session::ServerAuthModel, session::KeepAliveService,
                  session::LogoutService, connection::DeviceStatusService, player::PokerUserService,
                  session::DestroySessionListener, session::GameBanListener, session::TechnicalWorksListener,
                  session::SessionListeners, assets::ResourcesModel, assets::ResourceService,
                  assets::DeviceService, social::SocialModel, social::SocialService, popup::PopupManager,
                  popup::PromptManager>(to);
    // Has to stand before the end of this method, where NotificationService and
    // UserApplicationModel are taken from the injector as the singletons mapped in here.
    mapPlayerServices(to);
    // Eager, unlike the singletons above: the model is made without waiting for somebody to ask
    // for it.
    to.map<theme::ApplicationModel>().toEagerSingleton();
    // The factory is asked here, once, and everyone injected with the interface shares the manager
    // it gave.
    to.map<foundation::IDeviceStatusManager>().toValue(connection::DeviceStatusFactory::getManager());
    to.map<foundation::ILocaleUtil>().toValue(foundation::LocaleUtil::getInstance());
    to.map<foundation::LocaleLogManager>().toValue(foundation::LocaleLogManager::getInstance());
    to.map<foundation::IErrorTracker>().toValue(foundation::ErrorTrackerFactory::getManager());
    // The injector doesn't build its own manager but takes the one that getInstance gives. A
    // texture loaded through the injected manager is therefore found by code that calls
    // AssetUtil::getInstance() directly, and the other way round.
    to.map<assets::AssetUtil>().toValue(assets::AssetUtil::getInstance());
    // Here and in the next row the interface stands for the singleton already mapped by class, so
    // popups and prompts are kept in one place whichever name is asked for.
    to.map<popup::IPopupManager>().toValue(to.get<popup::PopupManager>());
    to.map<popup::IPromptManager>().toValue(to.get<popup::PromptManager>());
    to.map<session::ISessionPopups>().toEagerSingleton<session::SessionPopups>();
    to.map<social::ISocialService>().toValue(to.get<social::SocialService>());
    // Only Android gets its own account manager; every other platform falls to DevAccountManager.
    if (foundation::SystemUtil::isAndroid()) {
        to.map<social::IAccountManager>().toSingleton<social::AndroidAccountManager>();
    } else {
        to.map<social::IAccountManager>().toSingleton<social::DevAccountManager>();
    }
    // The result is dropped on purpose: asking is what brings the singleton to life. Without this
    // line it would exist only once some other class asked for it, and would miss the events
    // before that.
    to.get<notifications::NotificationService>(); // it listens
    // Those who only need to know who is signed in ask for the narrow interface and get the same
    // model that the player's services fill.
    to.map<player::ISignedInUser>().toValue(to.get<player::UserApplicationModel>());
}

void CommandsConfig::configure() {
    events->map(ApplicationEvent::INIT_APPLICATION).toCommand<session::InitApplicationWrapperCommand>();
    events->map(ApplicationEvent::ON_USER_SOCIAL_CHANGE).toCommand<SocialAuthTypeChangeCommand>();
    events->map(ApplicationEvent::CHANGE_LANGUAGE).toCommand<assets::ChangeLanguageCommand>();
    // With once, only the first such event starts the command, so several reports of a lost
    // session don't tear it down repeatedly.
    events->map(ServerEvent::DESTROY_SESSION).toCommand<session::DestroySessionCommand>().once();
    events->map(GameEvent::SAVE_LOG_FILE).toCommand<SaveLogToFileCommand>();
    events->map(GameEvent::TAKE_LOOK_LIKE_TABLES).toCommand<table::TakeLookLikeTablesCommand>();
    events->map(SocialEvent::ON_USER_LOGOUT).toCommand<session::LogoutCommand>();
    // The reconnect command keeps its own row: it is given the whole event map and decides itself
    // which event it is tied to.
    session::ServerReconnectCommand::mapRetry(*events);

    events->map(PlayerEvent::PLAYER_DO_ACTION).toCommand<game::DoPlayerActionCommand>();
    events->map(UserEvent::BECOME_VIP).toCommand<player::BecomeVIPCommand>();
    events->map(UserEvent::EXCHANGE_CURRENCY).toCommand<player::ExchangeCurrencyCommand>();
    events->map(UserEvent::ON_EXCHANGE_COLLECTIONS).toCommand<player::ExchangeCollectionCommand>();
    events->map(UserEvent::SEND_RESPECT).toCommand<player::SendRespectCommand>();
    events->map(UserEvent::BUY_RESPECTS).toCommand<player::BuyRespectsCommand>();
    events->map(BonusEvent::ON_COLLECT_BONUS).toCommand<bonus::CollectBonusCommand>();
    events->map(BonusEvent::ON_WHEEL_SPIN).toCommand<bonus::WheelSpinCommand>();
    events->map(BonusEvent::LAUNCH_AUTOMATE).toCommand<bonus::LaunchAutomateCommand>();
}

// A view that is missing here gets no mediator from this table, so a new screen or popup with a
// mediator needs its row.
void MediatorsConfig::configure() {
    mediators->map<ApplicationRoot>().toMediator<ApplicationRootMediator>();
    mediators->map<MainViewContainer>().toMediator<MainViewContainerMediator>();
    mediators->map<PreloaderView>().toMediator<PreloaderViewMediator>();
    mediators->map<lobby::LobbyView>().toMediator<lobby::LobbyViewMediator>();
    mediators->map<session::PopupTechnicalWorksView>().toMediator<session::PopupTechnicalWorksViewMediator>();
    mediators->map<session::GameBanPopupView>().toMediator<session::GameBanPopupViewMediator>();
    mediators->map<session::PopupDestroySession>().toMediator<session::PopupDestroySessionMediator>();
}

} // namespace poker::application
