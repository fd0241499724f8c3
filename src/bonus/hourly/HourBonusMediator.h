#pragma once

#include "bonus/hourly/HourlyBonus.h"
#include "kernel/Loop.h"
#include "kernel/Subject.h"
#include "mvc/Mediator.h"

namespace poker::bonus {

class BonusModel;
class BonusService;

// Offers the hourly bonus as soon as its time has come, by the server's clock.
class HourBonusMediator final : public Mediator {
public:
    void initialize() override;

private:
    void follow();
    void show();

    Inject<HourBonus> view;
    Inject<BonusService> bonuses;
    Ref<BonusModel> bonus_; // of this session
    Subject session_{this};
    Ref<Timer> countdown_ = make<Timer>(1000);
};

} // namespace poker::bonus
