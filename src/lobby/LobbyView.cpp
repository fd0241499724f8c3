#include "lobby/LobbyView.h"

#include "lobby/BottomLobbyView.h"
#include "lobby/GameTypeView.h"
#include "lobby/TopLobbyView.h"
#include "lobby/webcams/LobbyWebCamView.h"

namespace poker::lobby {

LobbyView::LobbyView() {
    setBackgroundSkin(make<Quad>(1, 1, 0x151A1A));
    const double topHeight = SHP(20);
    const double barHeight = SHP(15);
    auto top = add(TopLobbyView::create(StageSize::width, topHeight), {.left = 0, .top = 0});
    auto types =
        add(make<GameTypeView>(StageSize::width, SHP(65)), {.left = 0, .right = 0, .top = 0, .below = top});
    add(make<BottomLobbyView>(), {.left = 0, .right = 0, .bottom = 0, .height = barHeight});
    auto cameras = add(make<LobbyWebCamView>(StageSize::width, SHP(65)), {.top = 0, .below = top});
    cameras->listen(LobbyWebCamView::ON_COMPLETE_OPEN_PANEL, this, [types] { types->setVisible(false); });
    cameras->listen(LobbyWebCamView::ON_START_CLOSE_PANEL, this, [types] { types->setVisible(true); });
    // What lies between the bars darkens towards them.
    const auto upper = picture("shadow_texture");
    const double shadowEnd = topHeight + upper->height();
    upper->setScaleY(-1);
    add(upper, {.left = 0, .right = 0, .top = shadowEnd});
    const auto lower = add(picture("shadow_texture"), {.left = 0, .right = 0, .bottom = barHeight});
    for (const Ref<Image>& shadow : {upper, lower}) {
        shadow->setColor(0);
        shadow->setTouchable(false);
    }
}

} // namespace poker::lobby
