#include "lobby/preview/LobbyPokerGameView.h"

#include "foundation/platform/EnvironmentUtil.h"
#include "lobby/BottomLobbyView.h"
#include "lobby/TopLobbyView.h"
#include "lobby/preview/LobbyGameView.h"

namespace poker::lobby {

LobbyPokerGameView::LobbyPokerGameView() {
    setBackgroundSkin(make<Quad>(1, 1, 0x111A1A));
    const double topHeight = SHP(20);
    const double barHeight = SHP(12);
    add(make<LobbyGameView>(StageSize::width, StageSize::height - topHeight - barHeight),
        {.left = 0, .right = 0, .top = topHeight});
    add(TopLobbyView::create(StageSize::width, topHeight), {.left = 0, .top = 0});
    // Half of the lower one shows above the bar.
    for (const double y : {topHeight, StageSize::height - barHeight - TINY_INDENT / 2}) {
        const auto line =
            add(picture("shadow_texture"), {.left = 0, .right = 0, .top = y, .height = TINY_INDENT});
        line->setColor(0x5BB1A0);
        line->setTouchable(false);
    }
    auto bar = add(make<WebCamBottomLobbyView>(barHeight),
                   {.left = 0, .right = 0, .bottom = 0, .height = barHeight});
    auto videoTables =
        add(make<Button>("", "zo-style-button-webcam-lobby-video-table"),
            {.right = TINY_INDENT + StageSize::sideIndent, .bottom = TINY_INDENT, .above = bar});
    videoTables->listen(ControlEvent::TRIGGERED, this, [this] { raise(ON_BUTTON_VIDEO_TABLE_TRIGGERED); });
}

void LobbyPokerGameViewMediator::initialize() {
    view->listen(LobbyPokerGameView::ON_BUTTON_VIDEO_TABLE_TRIGGERED, this,
                 [this] { lists->open({.isVideo = foundation::EnvironmentUtil::isPoker3()}); });
}

} // namespace poker::lobby
