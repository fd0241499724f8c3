#include "foundation/Wiring.h"

#include "lobby/GameTypeButton.h"
#include "lobby/LobbyView.h"

namespace poker::lobby {

void wire(foundation::Wiring& to) {
    to.views.map<LobbyView>().toMediator<LobbyViewMediator>();
    to.looks.add(dressGameTypeButtons);
}

} // namespace poker::lobby
