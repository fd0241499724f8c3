#include "tourney/popups/TourneyPrizesView.h"

#include <cmath>

#include "foundation/format/NumberFormatter.h"
#include "player/currencies/Currency.h"
#include "profile/CurrencyContainer.h"
#include "table/TourneyTableModel.h"

namespace poker::tourney {

void TourneyPrizesListItemRenderer::initialize() {
    TourneyRow::initialize();
    place_ = addColumn(make<Label>("", "style_label_myriad_pro_semi_bold_medium"), 50);
    prize_ = addColumn(make<profile::CurrencyContainer>(), 50);
    prize_->setCurrency(player::CurrencyType::CHIPS);
}

void TourneyPrizesListItemRenderer::commitData() {
    place_->setText(std::to_string(item().number + 1));
    prize_->setText(foundation::NumberFormatter::format(item().prize));
}

TourneyPrizesView::TourneyPrizesView()
    : TourneyListPage("prizes.captionLabel", {"prizes.place", "prizes.prize"}, DEFAULT_INDENT) {
    showRows<TourneyPrizesListItemRenderer>(list(), prizes_);
}

void TourneyPrizesView::setModel(const table::TourneyTableModel& tableModel) {
    std::vector<TourneyPrize> prizes;
    for (const Text& percents : tableModel.prizes()) {
        prizes.push_back({static_cast<int>(prizes.size()),
                          std::trunc(Any(percents).number() * tableModel.minDeposit() / 100)});
    }
    prizes_->reset(prizes);
}

} // namespace poker::tourney
