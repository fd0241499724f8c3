#include "bonus/hourly/HourBonusMediator.h"

#include "bonus/BonusService.h"

namespace poker::bonus {

void HourBonusMediator::initialize() {
    view->setVisible(false); // until it is known when there is one
    countdown_->ticked.add(bind(this, &HourBonusMediator::show));
    view->listen(ControlEvent::TRIGGERED, this, [this] {
        if (bonus_ && !bonus_->isCollecting) bonus_->collectBonus();
    });
    bus->listen(BonusEvent::ON_INITIALIZE_BONUS, this, &HourBonusMediator::follow);
    follow();
}

void HourBonusMediator::follow() {
    session_.renew();
    countdown_->stop();
    bonus_ = bonuses->getBonusByType(BonusType::HOUR_BONUS);
    if (!bonus_) return; // the start hasn't come so far
    const auto takeTaps = [this] { view->setTouchable(!bonus_->isCollecting); };
    bonus_->isCollecting.changed.add(session_.bind(takeTaps));
    takeTaps();
    bonus_->getConfig().then(session_.bind([this] {
        session_.listen(*bonus_, BonusEvent::ON_BONUS_COLLECTED, [this] { show(); });
        show();
    }),
                             session_.bind([this] {
                                 view->setBonusEnabled(false);
                                 view->setVisible(true);
                             }));
}

void HourBonusMediator::show() {
    view->setVisible(true);
    const bool isAvailable = bonus_->isBonusAvailable();
    view->setBonusEnabled(isAvailable);
    if (isAvailable) return countdown_->stop();
    view->setEndDateTime(bonus_->millisecondsBeforeNextCollect());
    if (!countdown_->isRunning()) countdown_->start();
}

} // namespace poker::bonus
