#pragma once

#include "controls/View.h"
#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"

namespace poker::ads {
class IOfferWallAdsService;
}

namespace poker::lobby {

// A picture on its ground, with an amount over both.
class ImageOfferWall final : public Styled<ImageOfferWall, LayoutGroup> {
public:
    ImageOfferWall(const char* ground, const char* icon, double side);

    void setAmountText(const Words& amount) { amount_->setText(amount); }

private:
    Ref<Label> amount_;
};

// Tells how many chips the offers of others bring.
class PopupBenefitOfferWallView final : public Styled<PopupBenefitOfferWallView, popup::BasePopupView> {
public:
    static constexpr EventName<ControlEvent> BUTTON_GET_TRIGGERED{"button_get_triggered"};

    PopupBenefitOfferWallView();

    void setAmountText(const Words& amount);

private:
    Ref<ImageOfferWall> picture_;
    Ref<Label> reward_;
};

class PopupBenefitOfferWallViewMediator final : public popup::PopupMediator<PopupBenefitOfferWallView> {
public:
    void initialize() override;

private:
    Inject<ads::IOfferWallAdsService> offerWall;
};

} // namespace poker::lobby
