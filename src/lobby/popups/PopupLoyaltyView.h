#pragma once

#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"

namespace poker::lobby {

// Tells of the bonus that a post brings to faithful players.
class PopupLoyaltyView final : public Styled<PopupLoyaltyView, popup::BasePopupView> {
public:
    static constexpr EventName<ControlEvent> BUTTON_SHARE_TRIGGERED{"button_share_triggered"};

    PopupLoyaltyView();
};

class PopupLoyaltyViewMediator final : public popup::PopupMediator<PopupLoyaltyView> {
public:
    void initialize() override;
};

} // namespace poker::lobby
