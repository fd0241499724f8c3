#pragma once

#include "market/window/MarketExchangeView.h"
#include "mvc/Mediator.h"

namespace poker::player {
class PendingPurchase;
class UserApplicationModel;
} // namespace poker::player

namespace poker::market {

class MarketExchangeViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void setViewModel();
    void showPurchase();
    void setCalculation();
    void onTypeChange();
    void exchange();
    void openCoins();

    Inject<MarketExchangeView> view;
    Inject<player::UserApplicationModel> user;
    Inject<player::PendingPurchase> purchase;
    Inject<popup::Window<popup::MarketOpening>> window;
};

} // namespace poker::market
