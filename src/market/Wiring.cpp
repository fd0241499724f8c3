#include "foundation/Wiring.h"

#include "foundation/properties/ApplicationProperties.h"
#include "market/MarketService.h"
#include "market/billing/BillingFactory.h"
#include "market/purchases/RefusedPurchases.h"
#include "market/window/MarketActionView.h"
#include "market/window/MarketExchangeViewMediator.h"
#include "market/window/MarketProductsView.h"
#include "market/window/MarketVipViewMediator.h"
#include "market/window/PopupMarketView.h"

namespace poker::market {

void dressMarket(theme::Look& look);

void wire(foundation::Wiring& to) {
    to.classes.singletons<MarketService, RefusedPurchases>();
    to.classes.map<IInAppBillingManager>().toProvider([](Injector& classes, TypeId) {
        return BillingFactory::getManager(*classes.get<foundation::ApplicationProperties>());
    });
    to.classes.map<popup::Window<popup::MarketOpening>>().toSingleton<popup::WindowOf<PopupMarketView>>();
    to.views.map<PopupMarketView>().toMediator<PopupMarketViewMediator>();
    to.views.map<MarketActionView>().toMediator<MarketActionViewMediator>();
    to.views.map<MarketChipsView>().toMediator<MarketChipsViewMediator>();
    to.views.map<MarketCoinsView>().toMediator<MarketCoinsViewMediator>();
    to.views.map<MarketExchangeView>().toMediator<MarketExchangeViewMediator>();
    to.views.map<MarketVipView>().toMediator<MarketVipViewMediator>();
    to.looks.add(dressMarket);
}

} // namespace poker::market
