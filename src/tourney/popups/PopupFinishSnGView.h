#pragma once

#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"
#include "table/records/TourneyContracts.h"

namespace poker::profile {
class CurrencyContainer;
}

namespace poker::tourney {

// The player's place in a tourney, and what he has won.
class PopupFinishSnGView final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> ON_DONE_BUTTON_TRIGGERED{"on_done_button_triggered"};

    PopupFinishSnGView();
    table::FinishTourneyContract data;

    void setModel(const table::FinishTourneyContract& finish);

private:
    Ref<Label> caption_;
    Ref<LayoutGroup> position_;
    Ref<Label> prizeCaption_;
    Ref<profile::CurrencyContainer> prize_;
};

class PopupFinishSnGViewMediator final : public popup::PopupMediator<PopupFinishSnGView> {
public:
    void initialize() override;
};

} // namespace poker::tourney
