#pragma once

#include "mvc/Mediator.h"
#include "tourney/popups/TourneyListPage.h"

namespace poker::profile {
class CurrencyContainer;
}

namespace poker::tourney {

struct TourneyPrize {
    int number = 0; // of the place, from 0
    double prize = 0;
};

class TourneyPrizesListItemRenderer final : public TourneyRow<TourneyPrizesListItemRenderer, TourneyPrize> {
    void initialize() override;
    void commitData() override;
    Ref<Label> place_;
    Ref<profile::CurrencyContainer> prize_;
};

// What each place wins.
class TourneyPrizesView final : public TourneyListPage {
public:
    static constexpr const char* CAPTION = "TourneyPrizesView";

    TourneyPrizesView();
    void setModel(const table::TourneyTableModel& tableModel);

private:
    Ref<Items<TourneyPrize>> prizes_ = make<Items<TourneyPrize>>();
};

class TourneyPrizesViewMediator final : public Mediator {
public:
    void initialize() override { view->setModel(*view->data); }

private:
    Inject<TourneyPrizesView> view;
};

} // namespace poker::tourney
