#include "lobby/LobbyPokerGameView.h"

#include "assets/AssetUtil.h"
#include "lobby/BottomLobbyView.h"

namespace poker::lobby {

LobbyPokerGameView::LobbyPokerGameView() {
    setBackgroundSkin(make<Quad>(1, 1, 0x111A1A));
    const double barHeight = SHP(12);
    add(assets::AssetUtil::getInstance()->getTableImage(StageSize::width, StageSize::height),
        {.center = 0, .middle = -barHeight / 2});
    // Half of it shows above the bar.
    const auto line =
        add(picture("shadow_texture"),
            {.left = 0, .right = 0, .bottom = barHeight - TINY_INDENT / 2, .height = TINY_INDENT});
    line->setColor(0x5BB1A0);
    line->setTouchable(false);
    auto bar = add(make<WebCamBottomLobbyView>(barHeight),
                   {.left = 0, .right = 0, .bottom = 0, .height = barHeight});
    auto videoTables =
        add(make<Button>("", "zo-style-button-webcam-lobby-video-table"),
            {.right = TINY_INDENT + StageSize::sideIndent, .bottom = TINY_INDENT, .above = bar});
    videoTables->setEnabled(false);
}

} // namespace poker::lobby
