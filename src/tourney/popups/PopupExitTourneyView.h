#pragma once

#include "mvc/DirectCommandMap.h"
#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"
#include "tourney/LeaveTourneyOpening.h"

namespace poker::game {
class CurrentGame;
}

namespace poker::tourney {

// Asks whether the player really gives up the tourney that he plays.
class PopupExitTourneyView final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> ON_YES_BUTTON_TRIGGERED{"on_yes_button_triggered"};
    static constexpr EventName<ControlEvent> ON_NO_BUTTON_TRIGGERED{"on_no_button_triggered"};

    PopupExitTourneyView();
    LeaveTourneyOpening data;

    void showJoinPromotion(const Text& nickName);
    void showLeavePromotion();

private:
    Ref<Label> message_;
};

class PopupExitTourneyViewMediator final : public popup::PopupMediator<PopupExitTourneyView> {
public:
    void initialize() override;

private:
    void leave();

    Inject<DirectCommandMap> commands;
    Inject<game::CurrentGame> current;
    Maybe<table::TableCriteria> friendsTable_;
};

} // namespace poker::tourney
