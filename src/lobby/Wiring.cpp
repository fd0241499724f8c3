#include "foundation/Wiring.h"

#include "foundation/events/ApplicationEvent.h"
#include "lobby/GameTypeButton.h"
#include "lobby/LobbyGameService.h"
#include "lobby/LobbyPreview.h"
#include "lobby/LobbyView.h"

namespace poker::lobby {

void wire(foundation::Wiring& to) {
    to.classes.singletons<LobbyGameService>();
    to.events.map(foundation::ApplicationEvent::CREATE_GAME).toCommand<DestroyCurrentLobbyPokerGameCommand>();
    to.views.map<LobbyView>().toMediator<LobbyViewMediator>();
    to.looks.add(dressGameTypeButtons);
}

} // namespace poker::lobby
