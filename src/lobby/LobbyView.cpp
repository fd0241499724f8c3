#include "lobby/LobbyView.h"

#include "lobby/BottomLobbyView.h"
#include "lobby/GameTypeView.h"

namespace poker::lobby {

LobbyView::LobbyView() {
    setBackgroundSkin(make<Quad>(1, 1, 0x151A1A));
    const double barHeight = SHP(15);
    add(make<GameTypeView>(StageSize::width, SHP(65)), {.left = 0, .right = 0, .middle = -barHeight / 2});
    add(make<BottomLobbyView>(), {.left = 0, .right = 0, .bottom = 0, .height = barHeight});
    const auto shadow = add(picture("shadow_texture"), {.left = 0, .right = 0, .bottom = barHeight});
    shadow->setColor(0);
    shadow->setTouchable(false);
}

} // namespace poker::lobby
