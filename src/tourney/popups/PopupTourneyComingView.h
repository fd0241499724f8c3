#pragma once

#include "popup/PopupMediator.h"
#include "popup/Windows.h"
#include "popup/frame/BasePopupView.h"

namespace poker::tourney {

class SnGTourneyGameService;

// The player's own tourney is about to begin: he is offered the way to his seat.
class PopupTourneyComingView final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> GO_BUTTON_TRIGGERED{"go_button_triggered"};

    PopupTourneyComingView();
    popup::TourneyComingOpening data;
};

class PopupTourneyComingViewMediator final : public popup::PopupMediator<PopupTourneyComingView> {
public:
    void initialize() override;

private:
    void go();
    Inject<SnGTourneyGameService> registration;
};

} // namespace poker::tourney
