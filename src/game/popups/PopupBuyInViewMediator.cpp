#include "game/popups/PopupBuyInViewMediator.h"

#include "foundation/errors/Errors.h"
#include "foundation/events/GameEvent.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/settings/SettingsManager.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "game/flow/SeatEvents.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/user/UserApplicationModel.h"
#include "popup/Windows.h"
#include "video/CameraService.h"

namespace poker::game {

using foundation::SettingName;
using foundation::SystemUtil;
using player::CurrencyType;

void PopupBuyInViewMediator::initialize() {
    game_ = current->get();
    view->listen(PopupBuyInView::ON_CANCEL, this, [this] { answer(0); });
    view->listen(PopupBuyInView::ON_BUTTON_ACTION_TRIGGERED, this, &PopupBuyInViewMediator::onAction);
    view->listen(PopupBuyInView::ON_SLIDER_CHANGE, this, &PopupBuyInViewMediator::updateActionButton);

    timer_->ticked.add(bind(this, &PopupBuyInViewMediator::showSecondsLeft));
    timer_->completed.add(bind(this, &PopupBuyInViewMediator::onExpiry));
    timer_->start();
    view->showReservationTitle();
    showSecondsLeft();
    view->setTitle(phrase("popups.buyIn.caption"));

    offerAmounts();
    view->setAutoReBuy(game_->isAutoReBuy);
    updateChips();
    user->currencies().updateSignal.add(bind(this, [this](const Ref<player::Currency>& currency) {
        if (currency->id == CurrencyType::CHIPS) updateChips();
    }));
}

double PopupBuyInViewMediator::chips() const {
    return user->getCurrencyAmountById(CurrencyType::CHIPS);
}

void PopupBuyInViewMediator::offerAmounts() {
    const table::TableModel& table = game_->table();
    const double usual = 240.0 * table.minBlind();
    view->setMinDeposit(table.minDeposit());
    view->setMaxDeposit(table.maxDeposit());
    view->setSliderStep(4.0 * table.minBlind());
    view->setDeposit(chips() > usual ? usual : table.minDeposit());
}

void PopupBuyInViewMediator::updateChips() {
    view->setPlayerChips(chips());
    updateActionButton();
}

void PopupBuyInViewMediator::updateActionButton() {
    const bool isEnough = chips() >= view->sliderValue();
    isEnough ? view->setActionButtonPlayMode() : view->setActionButtonBuyMode();
    view->setActionButtonEnabled(isEnough || market);
}

void PopupBuyInViewMediator::onAction() {
    if (game_->table().video() && !camera->isCameraAvailable()) return askForCamera();
    const double amount = view->sliderValue();
    if (chips() < amount) {
        if (market) market->open();
        return;
    }
    game_->autoReBuyAmount = amount;
    game_->isAutoReBuy = view->autoReBuy();
    settings->setSetting(SettingName::REBUY_ON, view->autoReBuy());
    answer(amount);
    popups->closePopup(*view);
}

void PopupBuyInViewMediator::answer(double amount) {
    bus->raise(foundation::GameEvent::ON_BUY_IN, BuyIn{amount});
}

void PopupBuyInViewMediator::onClose() {
    answer(0);
    popups->closePopup(*view);
}

void PopupBuyInViewMediator::showSecondsLeft() {
    const int left = BUY_IN_SECONDS_TIME - timer_->currentCount();
    if (left == 0) return view->hideReservationTitle();
    view->setCountDown((left < 10 ? " (00:0" : " (00:") + std::to_string(left) + ")");
}
void PopupBuyInViewMediator::onExpiry() {
    if (view->data.closeAfterExpires) onClose();
}

void PopupBuyInViewMediator::askForCamera() {
    try {
        if (!camera->isCameraExists()) return reportMissingCamera();
    } catch (const foundation::PermissionError&) {
        return requestPermission(); // only then the device tells
    }
    if (!camera->permissionStatusGranted()) requestPermission();
}

void PopupBuyInViewMediator::requestPermission() {
    try {
        camera->requestPermission().then(bind(this,
                                              [this](bool isGranted) {
                                                  if (!isGranted) warn("Errors.errorCameraPermission");
                                              }),
                                         bind(this, [this] { reportMissingCamera(); }));
    } catch (const Error&) {
        reportMissingCamera(); // a device that has none can't be asked
    }
}

void PopupBuyInViewMediator::warn(const char* key) {
    prompts->showPrompt(locale->getPhrase(key), popup::PromptIcon::INFO);
}
void PopupBuyInViewMediator::reportMissingCamera() {
    prompts->showPrompt(locale->getPhrase(SystemUtil::isDesktopOS() ? "Errors.errorMsgNoWebCamera"
                                                                    : "Errors.errorMsgNoCamera"),
                        popup::PromptIcon::WARNING);
}

} // namespace poker::game
