#pragma once

#include "market/window/MarketVipView.h"
#include "mvc/Mediator.h"

namespace poker::player {
class CurrencyService;
class UserApplicationModel;
class VIPService;
class PendingPurchase;
} // namespace poker::player

namespace poker::market {

class MarketVipViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void showPrice();
    void buy();
    const player::VIPOfferModel& chosen() const;

    std::vector<Ref<player::VIPOfferModel>> offers_; // those sold for coins
    Inject<MarketVipView> view;
    Inject<player::UserApplicationModel> user;
    Inject<player::VIPService> vip;
    Inject<player::CurrencyService> currencies;
    Inject<player::PendingPurchase> purchase;
};

} // namespace poker::market
