#pragma once

#include "game/PokerGameModel.h"
#include "game/view/chips/BetBehaviour.h"
#include "mvc/Mediator.h"

namespace poker::game {

// Shows what the players of the open table bet, and brings it to the croupier after each round.
class ChipsContainerMediator final : public Mediator {
public:
    void initialize() override;

private:
    struct Seat {
        Ref<StackOfChips> stack;
        Ref<BetBehaviour> bet;
        Ref<CollectBehaviour> collect;
        Ref<TipsBehaviour> tips;
    };

    void onCreateGame(const Ref<PokerGameModel>& game);
    void followPlayers();
    bool hasBet(int seat) const;
    void showBet(int seat, bool animate);
    void collectBets();
    void clearBets();
    void clearOldBets();
    void onTip(const DealerTip& tip);

    Inject<ChipsContainer> view;
    Ref<PokerGameModel> game_;
    std::vector<Seat> seats_;
    Subject players_{this};
};

} // namespace poker::game
