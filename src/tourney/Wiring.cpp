#include "foundation/Wiring.h"

#include "tourney/NotificationCommands.h"
#include "tourney/RegistrationCommands.h"
#include "tourney/SnGTourneyGameService.h"
#include "tourney/TourneyLoader.h"
#include "tourney/TourneyService.h"
#include "tourney/popups/PopupExitTourneyView.h"
#include "tourney/popups/PopupFinishSnGView.h"
#include "tourney/popups/PopupQuickTourneyView.h"
#include "tourney/popups/PopupSnGGameView.h"
#include "tourney/popups/PopupTourneyComingView.h"
#include "tourney/popups/PopupTourneyInfo.h"
#include "tourney/popups/TourneyInfoView.h"
#include "tourney/popups/TourneyPlayersView.h"
#include "tourney/popups/TourneyPrizesView.h"
#include "tourney/popups/TourneyTablesView.h"

namespace poker::tourney {

using popup::Window;
using popup::WindowOf;

void dressTourneys(theme::Look& look);

void wire(foundation::Wiring& to) {
    to.classes.singletons<SnGTourneyGameService, TourneyService>();
    to.classes.map<table::ITourneyLoader>().toSingleton<TourneyLoader>();

    to.events.map(TourneyEvent::ON_SNG_REGISTER).toCommand<RegisterSnGCommand>().oneAtATime();
    to.events.map(TourneyEvent::ON_SNG_DEREGISTER).toCommand<DeregisterSnGCommand>().oneAtATime();
    to.events.map(TourneyEvent::ON_KNOCKOUT_PLAYER).toCommand<AddKnockOutPlayerNotificationCommand>();

    to.classes.map<Window<popup::TourneyInfoOpening>>().toSingleton<TourneyInfoWindow>();
    to.classes.map<Window<popup::TourneyComingOpening>>().toSingleton<WindowOf<PopupTourneyComingView>>();
    to.classes.map<Window<table::FinishTourneyContract>>().toSingleton<WindowOf<PopupFinishSnGView>>();
    to.classes.map<Window<popup::RegisteredTourneyOpening>>().toSingleton<WindowOf<PopupSnGGameView>>();
    to.classes.map<Window<LeaveTourneyOpening>>().toSingleton<WindowOf<PopupExitTourneyView>>();
    to.views.map<PopupSnGGameView>().toMediator<PopupSnGGameViewMediator>();
    to.views.map<PopupQuickTourneyView>().toMediator<PopupQuickTourneyViewMediator>();
    to.views.map<PopupExitTourneyView>().toMediator<PopupExitTourneyViewMediator>();
    to.views.map<PopupTourneyInfo>().toMediator<PopupTourneyInfoMediator>();
    to.views.map<TourneyInfoView>().toMediator<TourneyInfoViewMediator>();
    to.views.map<TourneyPlayersView>().toMediator<TourneyPlayersViewMediator>();
    to.views.map<TourneyPrizesView>().toMediator<TourneyPrizesViewMediator>();
    to.views.map<TourneyTablesView>().toMediator<TourneyTablesViewMediator>();
    to.views.map<PopupTourneyComingView>().toMediator<PopupTourneyComingViewMediator>();
    to.views.map<PopupFinishSnGView>().toMediator<PopupFinishSnGViewMediator>();
    to.looks.add(dressTourneys);
}

} // namespace poker::tourney
