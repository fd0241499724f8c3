#include "foundation/Wiring.h"

#include "foundation/events/ApplicationEvent.h"
#include "lobby/BottomLobbyView.h"
#include "lobby/ExitGame.h"
#include "lobby/GameTypeButton.h"
#include "lobby/GameTypeView.h"
#include "lobby/HourlyBonusMediator.h"
#include "lobby/LobbyGameService.h"
#include "lobby/LobbyPokerGameView.h"
#include "lobby/LobbyPreview.h"
#include "lobby/LobbyView.h"
#include "lobby/LuckButton.h"
#include "lobby/TopLobbyView.h"
#include "lobby/VideoAdvertising.h"

namespace poker::lobby {

void wire(foundation::Wiring& to) {
    to.classes.singletons<LobbyGameService>();
    to.events.map(foundation::ApplicationEvent::CREATE_GAME).toCommand<DestroyCurrentLobbyPokerGameCommand>();
    to.views.map<TopLobbyView>().toMediator<TopLobbyViewMediator>();
    to.views.map<TopLobbyView>().toMediator<VideoAdvertisingMediator>();
    to.views.map<GameTypeView>().toMediator<GameTypeViewMediator>();
    to.views.map<WebCamBottomLobbyView>().toMediator<WebCamBottomLobbyViewMediator>();
    to.views.map<BottomLobbyView>().toMediator<LuckButtonMediator>();
    to.views.map<HourBonus>().toMediator<HourBonusMediator>();
    to.views.map<LobbyView>().toMediator<BaseLobbyViewMediator>();
    to.views.map<LobbyPokerGameView>().toMediator<BaseLobbyViewMediator>();
    to.views.map<LobbyPokerGameView>().toMediator<LobbyPokerGameViewMediator>();
    to.views.map<PopupExitGameView>().toMediator<PopupExitGameViewMediator>();
    to.looks.add(dressGameTypeButtons);
    to.looks.add(dressHourlyBonus);
}

} // namespace poker::lobby
