#include "game/popups/PopupRebuyViewMediator.h"

#include <algorithm>

#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "game/flow/ReBuyCommand.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/user/UserApplicationModel.h"
#include "popup/Windows.h"

namespace poker::game {

void PopupRebuyViewMediator::initialize() {
    game_ = current->get();
    view->listen(PopupRebuyView::ON_SLIDER_CHANGE, this, &PopupRebuyViewMediator::onSlider);
    view->listen(PopupRebuyView::ON_BUTTON_CONTINUE_TRIGGERED, this, &PopupRebuyViewMediator::onContinue);
    view->setTitle(phrase("popups.reBuy.caption"));
    view->setPlayerChips(chips());
    view->setOnTableChips(game_->mePokerPlayerBalance());
    view->setSliderStep(4.0 * game_->table().minBlind());
    updateControls();
    user->currencies().updateSignal.add(bind(this, [this] {
        view->setPlayerChips(chips());
        updateControls();
    }));
    followTable();
}

void PopupRebuyViewMediator::followTable() {
    const auto close = [this] { popups->closePopup(*view); };
    game_->listen(PokerGameModel::END_GAME, this, close); // the wish is paid, and the amounts are others
    game_->listen(PokerGameEvent::DESTROY_GAME, this, close);
    const auto& me = game_->mePokerPlayer();
    if (!me) return;
    me->listen(PokerPlayerEvent::UPDATE_SITTING, this, [this, close] {
        if (!game_->mePokerPlayerIsSitting()) close();
    });
    me->listen(PokerPlayerEvent::UPDATE_BALANCE, this, [this] {
        view->setOnTableChips(game_->mePokerPlayerBalance());
        updateControls();
    });
}

double PopupRebuyViewMediator::chips() const {
    return user->getCurrencyAmountById(player::CurrencyType::CHIPS);
}
bool PopupRebuyViewMediator::canIncrease() const {
    return game_->table().maxDeposit() > game_->mePokerPlayerBalance();
}
bool PopupRebuyViewMediator::isEnough() const {
    return chips() + game_->mePokerPlayerBalance() >= view->sliderValue();
}

void PopupRebuyViewMediator::updateControls() {
    const table::TableModel& table = game_->table();
    if (canIncrease()) {
        view->allow();
        view->setDeposits(std::max(game_->mePokerPlayerBalance(), table.minDeposit()), table.maxDeposit());
    } else {
        view->disallow();
        view->setDeposits(table.minDeposit(), table.maxDeposit());
    }
    updateButton();
}

void PopupRebuyViewMediator::updateButton() {
    if (!isEnough()) {
        view->setContinueButtonBuyMode();
    } else if (canIncrease()) {
        view->setContinueButtonOkMode();
    } else {
        view->setContinueButtonPlayMode();
    }
}

void PopupRebuyViewMediator::onSlider() {
    view->setDeposit(view->sliderValue());
    view->setIncreaseChips(view->sliderValue() - game_->mePokerPlayerBalance());
    updateButton();
}

void PopupRebuyViewMediator::onContinue() {
    if (!isEnough()) return market->open();
    if (canIncrease()) order(view->sliderValue()); // or there was nothing to choose
    popups->closePopup(*view);
}

void PopupRebuyViewMediator::order(double amount) {
    game_->autoReBuyAmount = game_->delayReBuyAmount = amount;
    const bool isBetweenHands =
        game_->mePokerPlayerIsSitting() && game_->mePokerPlayer()->status() == PokerPlayerStatus::NEW;
    if (isBetweenHands && !game_->table().isTourney()) commands->run<ReBuyCommand>(game_);
}

} // namespace poker::game
