#include "player/user/VIPService.h"

#include <cmath>

#include "connection/providers/PokerUserProvider.h"
#include "foundation/locale/ILocaleUtil.h"
#include "foundation/time/TimeUtil.h"
#include "notifications/NotificationService.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserNotifications.h"
#include "player/user/UserVIPModel.h"
#include "popup/IPromptManager.h"

namespace poker::player {

using connection::PokerUserProvider;
using foundation::TimeUtil;

Promise<VIPOffersVectorContract> VIPService::loadVIPConfig() {
    return loadCatalogue(
        load_,
        {.ask = ask(&PokerUserProvider::getVIPOffersList),
         .isValid = [](const VIPOffersVectorContract& answer) { return !answer.offers.empty(); },
         .failure = "Fail to load config"},
        bind(this, &VIPService::onConfig));
}

void VIPService::onConfig(const VIPOffersVectorContract& config) {
    offers_.clear();
    for (const VIPOfferContract& row : config.offers) {
        const auto offer = make<VIPOfferModel>();
        offer->offerId = row.offerId;
        offer->days = row.days;
        // What no player can hold is no price.
        for (const auto& [id, amount] : {std::pair{toInt32(row.currencyId), row.price},
                                         {toInt32(row.anotherCurrencyId), row.anotherPrice}}) {
            if (CurrencyService::isConfigured(id)) offer->prices.push_back(make<Currency>(id, amount));
        }
        offers_.push_back(offer);
    }
    privileges_ = config.privileges;
}

void VIPService::becomeVIP(int offerId, unsigned currencyId, const connection::Responder<>& responder) {
    provider->becomeVIP(offerId, currencyId).addResponder(responder).execute();
}

void VIPService::subscribeOnUpdate() {
    provider->VIPModelUpdateListener()
        .addResultHandler(bind(this, &VIPService::onUpdate))
        .fromCache(true)
        .execute();
    provider->notificationVIPBonusListener()
        .addResultHandler<Json>(bind(this, &VIPService::onBonus))
        .fromCache(true)
        .execute();
}

double VIPService::newDays(const UserVIPContract& record) const {
    const double end = TimeUtil::parseDateFromISO8601(record.endDate);
    const Text& present = user_->vip().endDate(); // none if VIP was set by the debug console
    // The first purchase counts by the device's own clock.
    const double start = user_->isVIP() && !present.isNone() ? TimeUtil::parseDateFromISO8601(present)
                                                             : Loop::current().wallTime();
    return std::floor(TimeUtil::getDaysFromMilliseconds(end - start) + 0.5);
}

void VIPService::onUpdate(const UserVIPContractWrapper* update) {
    if (!update || !update->vipModel || update->vipModel->endDate.empty())
        return logger->error("invalid vip update contract: {0}", update ? Any(*update) : Any());
    logger->debug("vip update: {0}", *update);
    if (newDays(*update->vipModel) > 0) {
        prompts->showPrompt(locale->getPhrase("notifications.buyVip.caption"), popup::PromptIcon::INFO);
        notifications->addNotification<NotificationBuyVIP>();
    }
    user_->updateVipModel(*update->vipModel);
}

void VIPService::onBonus() {
    logger->debug("on NotificationVIPBonus");
    notifications->addNotification<NotificationVIPBonus>();
}

void BecomeVIPCommand::executeInternal() {
    vip->becomeVIP(purchase->offerId, toUint32(purchase->currencyId), responder());
}

} // namespace poker::player
