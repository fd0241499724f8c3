#include "market/window/MarketVipViewMediator.h"

#include "market/MarketEvent.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/VIPService.h"

namespace poker::market {

using player::CurrencyType;

void MarketVipViewMediator::initialize() {
    for (const auto& offer : vip->vipOffers()) {
        if (offer->getPriceByCurrencyId(CurrencyType::COINS)) offers_.push_back(offer);
    }
    if (offers_.empty() || !vip->privileges()) return view->showEmptyContent(phrase("popups.loadError"));
    view->listen(MarketVipView::CHANGE_VIP_TYPE, this, &MarketVipViewMediator::showPrice);
    view->listen(MarketVipView::ON_BUTTON_BUY_FOR_COINS_TRIGGERED, this, &MarketVipViewMediator::buy);
    view->showVipPrivileges(vip->privileges()->availableProfileCountInVIPStatus,
                            vip->privileges()->dailyBonusAmount);
    view->setVIPTypes(offers_);
    showPrice();
    const auto showPurchase = [this] {
        view->setButtonEnabled(!purchase->blocks(player::UserEvent::BECOME_VIP));
    };
    purchase->changed.add(bind(this, showPurchase));
    showPurchase();
}

const player::VIPOfferModel& MarketVipViewMediator::chosen() const {
    return *offers_.at(static_cast<std::size_t>(view->selectedVipTypeIndex()));
}

void MarketVipViewMediator::showPrice() {
    view->setPrice(chosen().getPriceByCurrencyId(CurrencyType::COINS)->amount);
}

void MarketVipViewMediator::buy() {
    if (!currencies->isCurrencyAvailable(*chosen().getPriceByCurrencyId(CurrencyType::COINS)))
        return bus->raise(MarketEvent::ON_BUY_COINS);
    user->becomeVIP(static_cast<int>(chosen().offerId), CurrencyType::COINS);
}

} // namespace poker::market
