#include "foundation/Wiring.h"

#include "foundation/events/ApplicationEvent.h"
#include "lobby/BaseLobbyViewMediator.h"
#include "lobby/BottomLobbyView.h"
#include "lobby/GameTypeButton.h"
#include "lobby/GameTypeView.h"
#include "lobby/LobbyView.h"
#include "lobby/OpenLobby.h"
#include "lobby/PopupExitGameView.h"
#include "lobby/TopLobbyView.h"
#include "lobby/VideoAdvertisingMediator.h"
#include "lobby/banners/LobbyBannersMediator.h"
#include "lobby/popups/PopupBenefitOfferWallView.h"
#include "lobby/popups/PopupLoyaltyView.h"
#include "lobby/popups/PopupMobileLinkView.h"
#include "lobby/popups/RateUsPopup.h"
#include "lobby/preview/LobbyGameService.h"
#include "lobby/preview/LobbyGameViewMediator.h"
#include "lobby/preview/LobbyPlaceView.h"
#include "lobby/preview/LobbyPokerGameView.h"
#include "lobby/preview/LobbyPreview.h"
#include "lobby/webcams/LobbyWebCamView.h"

namespace poker::lobby {

void dressLobby(theme::Look& look);

void wire(foundation::Wiring& to) {
    to.classes.singletons<LobbyGameService, OpenLobby>();
    to.events.map(foundation::ApplicationEvent::CREATE_GAME).toCommand<DestroyCurrentLobbyPokerGameCommand>();
    to.views.map<TopLobbyView>().toMediator<TopLobbyViewMediator>();
    to.views.map<TopLobbyView>().toMediator<VideoAdvertisingMediator>();
    to.views.map<LobbyBanners>().toMediator<LobbyBannersMediator>();
    to.views.map<GameTypeView>().toMediator<GameTypeViewMediator>();
    to.views.map<BottomLobbyView>().toMediator<BottomLobbyViewMediator>();
    to.views.map<WebCamBottomLobbyView>().toMediator<WebCamBottomLobbyViewMediator>();
    to.views.map<LobbyView>().toMediator<BaseLobbyViewMediator>();
    to.views.map<LobbyPokerGameView>().toMediator<BaseLobbyViewMediator>();
    to.views.map<LobbyPokerGameView>().toMediator<LobbyPokerGameViewMediator>();
    to.views.map<LobbyGameView>().toMediator<LobbyGameViewMediator>();
    to.views.map<LobbyPlaceView>().toMediator<LobbyPlaceViewMediator>();
    to.views.map<game::IVideoPlaceView>()
        .also<LobbyVideoPlaceView>()
        .toMediator<LobbyVideoPlaceViewMediator>();
    to.views.map<LobbyWebCamView>().toMediator<LobbyWebCamViewMediator>();
    to.views.map<PopupExitGameView>().toMediator<PopupExitGameViewMediator>();
    to.views.map<RateUsPopup>().toMediator<RateUsPopupMediator>();
    to.views.map<PopupMobileLinkView>().toMediator<PopupMobileLinkViewMediator>();
    to.views.map<PopupLoyaltyView>().toMediator<PopupLoyaltyViewMediator>();
    to.views.map<PopupBenefitOfferWallView>().toMediator<PopupBenefitOfferWallViewMediator>();
    to.looks.add(dressLobby);
}

} // namespace poker::lobby
