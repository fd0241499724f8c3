#include "game/flow/Interruption.h"

#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "player/currencies/Currency.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/user/UserApplicationModel.h"
#include "tourney/SnGTourneyGameService.h"

namespace poker::game {

void Interruption::begin() {
    if (std::exchange(hasBegun_, true)) return;
    const Ref<PokerGameModel> game = current->get();
    chips = user->currencies().amountOf(player::CurrencyType::CHIPS);
    hasSeat = game && game->mePokerPlayerIsSitting() && !game->hasGotUp && !game->table().isTourney();
    registration->isForgotten = false;
}

void Interruption::end() {
    hasBegun_ = hasSeat = isSittingDown = false;
    leftTable = 0;
    entryFailure = {};
}

} // namespace poker::game
