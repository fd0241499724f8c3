#pragma once

#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"

namespace poker::lobby {

// Asks before the program ends.
class PopupExitGameView final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> ON_YES_BUTTON_TRIGGERED{"on_yes_button_triggered"};
    static constexpr EventName<ControlEvent> ON_NO_BUTTON_TRIGGERED{"on_no_button_triggered"};

    PopupExitGameView();
};

class PopupExitGameViewMediator final : public popup::PopupMediator<PopupExitGameView> {
public:
    void initialize() override;
};

} // namespace poker::lobby
