#include "game/view/pots/BankView.h"

#include "game/view/TableView.h"

namespace poker::game {

BankView::BankView(const Ref<ChipsContainer>& layer, Point croupier, std::vector<Point> pots)
    : layer_(layer),
      putting_(make<PutChipsBehavior>(layer, croupier, std::move(pots))),
      rewarding_(make<RewardBehaviour>(layer, croupier)),
      refunding_(make<RefundChipsBehaviour>(layer, putting_)) {
    rewarding_->rewardStarted.add(bind(this, [this](const Ref<RewardModel>& reward) {
        raiseBubbling(TableViewEvent::ON_SHOW_WIN_COMBINATION, reward);
    }));
    rewarding_->rewardComplete.add(bind(this, [this](const Ref<RewardModel>& reward) {
        raiseBubbling(TableViewEvent::ON_SHOW_WIN_COMBINATION_COMPLETE, reward);
    }));
}

void BankView::clearPots() {
    rewarding_->clear();
    refunding_->clear();
    for (int number = 0; const Ref<StackOfChips> stack = layer_->getBankStackByIndex(number); ++number)
        stack->clear();
}

void BankView::clear() {
    clearPots();
    putting_->clear();
}

} // namespace poker::game
