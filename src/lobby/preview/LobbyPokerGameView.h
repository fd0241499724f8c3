#pragma once

#include "controls/View.h"
#include "mvc/Mediator.h"
#include "popup/Windows.h"

namespace poker::lobby {

// The lobby of the editions that show people at their tables.
class LobbyPokerGameView final : public StageGroup {
public:
    static constexpr EventName<ControlEvent> ON_BUTTON_VIDEO_TABLE_TRIGGERED{"on_button_video_table_touch"};

    LobbyPokerGameView();
};

class LobbyPokerGameViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    Inject<LobbyPokerGameView> view;
    Inject<popup::Window<popup::TableListOpening>> lists;
};

} // namespace poker::lobby
