#include "foundation/Wiring.h"

#include "session/AuthService.h"
#include "session/KeepAliveService.h"
#include "session/RemoteService.h"
#include "session/ServerAuthModel.h"
#include "session/SessionListeners.h"
#include "session/popups/SessionPopups.h"
#include "session/sequences/InitApplication.h"
#include "session/sequences/LogoutCommand.h"
#include "session/sequences/PlayerEnd.h"
#include "session/sequences/ServerReconnectCommand.h"
#include "session/steps/ServerDisconnectCommand.h"

namespace poker::session {

void wire(foundation::Wiring& to) {
    to.classes
        .singletons<AuthService, DestroySessionListener, GameBanListener, KeepAliveService, LogoutService,
                    PlayerEnd, RemoteService, ServerAuthModel, SessionListeners, TechnicalWorksListener>();
    to.classes.map<connection::IKeepAliveService>().toSame<KeepAliveService>();
    to.classes.map<ISessionPopups>().toEagerSingleton<SessionPopups>();

    to.events.map(foundation::ApplicationEvent::INIT_APPLICATION).toCommand<InitApplicationWrapperCommand>();
    to.events.map(connection::ServerEvent::DESTROY_SESSION).toCommand<DestroySessionCommand>().once();
    to.events.map(social::SocialEvent::ON_USER_LOGOUT).toCommand<LogoutCommand>();
    ServerReconnectCommand::mapRetry(to.events);

    to.views.map<PopupTechnicalWorksView>().toMediator<PopupTechnicalWorksViewMediator>();
    to.views.map<GameBanPopupView>().toMediator<GameBanPopupViewMediator>();
    to.views.map<PopupDestroySession>().toMediator<PopupDestroySessionMediator>();
}

} // namespace poker::session
