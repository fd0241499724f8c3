#pragma once

#include "popup/MultiViewMediator.h"
#include "popup/Windows.h"

namespace poker::game {
class CurrentGame;
}
namespace poker::player {
class PendingPurchase;
}

namespace poker::market {

class MarketProductModel;
class MarketService;

// Where the player buys: chips, coins and, as long as there is one, a sale in front of them.
class PopupMarketView final : public popup::PopupMultiView<popup::MarketOpening> {
public:
    PopupMarketView();
    popup::MarketOpening data;

    void addActionButton();
    void removeActionButton();
};

class PopupMarketViewMediator final : public popup::MultiViewMediator<PopupMarketView> {
public:
    void initialize() override;

private:
    Ref<MarketProductModel> sale() const;
    void onPurchased(const Ref<MarketProductModel>& product);
    void showChips();
    void restAfterPurchases();
    void closeWithSeat();

    Inject<MarketService> market;
    Inject<player::PendingPurchase> purchase;
    Inject<game::CurrentGame> table;
};

} // namespace poker::market
