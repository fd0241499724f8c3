#include "profile/window/PopupUnlockUserSocialView.h"

#include "player/currencies/UserCurrenciesModel.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserVIPModel.h"
#include "player/user/records/UserContracts.h"
#include "profile/CurrencyContainer.h"
#include "profile/ExtendedAvatar.h"
#include "profile/window/ProfilePage.h"

namespace poker::profile {

using player::CurrencyService;
using player::CurrencyType;

PopupUnlockUserSocialView::PopupUnlockUserSocialView() {
    setSize(SHP(Size{80, 60}), SHP(Size{50, 33})); // for the longest language
    avatar_ = add(make<ExtendedAvatar>(), {.left = 0, .middle = 0, .width = FACE_WIDTH});
    const auto information = add(Column{.gap = GAP, .horizontal = HorizontalAlign::CENTER},
                                 {.left = DEFAULT_INDENT, .after = avatar_, .right = 0, .top = 0});
    warning_ = information->add(make<Label>("", "style_label_myriad_pro_semi_bold_small_centered"),
                                {.percentWidth = 100});
    warning_->setWordWrap(true);
    price_ = information->add(make<CurrencyContainer>());
    price_->setCurrency(CurrencyType::COINS);
    button_ = add(make<Button>(), {.center = 0, .centerOf = information, .bottom = 0});
    button_->listen(ControlEvent::TRIGGERED, this, [this] { raise(ON_BUTTON_UNLOCK_TRIGGERED); });
}

void PopupUnlockUserSocialView::loadAvatar(const Ref<player::UserBaseModel>& user) {
    avatar_->setData(user);
}

void PopupUnlockUserSocialView::showUnlockPrice(unsigned price) {
    warning_->setText(phrase("popups.unlockUserSocial.warning"));
    price_->setAmount(price);
    price_->setVisible(true);
}

void PopupUnlockUserSocialView::showUnlockFree() {
    warning_->setText(phrase("popups.unlockUserSocial.vipWarning"));
    price_->setVisible(false);
}

void PopupUnlockUserSocialView::showUnlockButton() {
    button_->setStyleName("");
    button_->setLabel(phrase("popups.unlockUserSocial.unlockButtonLabel"));
}

void PopupUnlockUserSocialView::showBuyButton() {
    button_->setStyleName("theme_style_name_button_action_red");
    button_->setLabel(phrase("popups.unlockUserSocial.buyButtonLabel"));
}

void PopupUnlockUserSocialView::onStop() {
    BasePopupView::onStop();
    avatar_->clearAll();
}

void PopupUnlockUserSocialViewMediator::initialize() {
    view->setTitle(phrase("popups.unlockUserSocial.caption"));
    view->listen(PopupUnlockUserSocialView::ON_BUTTON_UNLOCK_TRIGGERED, this,
                 &PopupUnlockUserSocialViewMediator::onButton);
    view->data->getAvatarModel().then(bind(this, [this] { view->loadAvatar(view->data); }));
    showOffer();
    me->vip().isVIP.changed.add(bind(this, [this] { showOffer(); }));
    me->currencies().updateSignal.add(bind(this, [this] { showOffer(); }));
}

bool PopupUnlockUserSocialViewMediator::isFree() const {
    return me->isVIP() && me->vip().availableProfileOpen();
}

bool PopupUnlockUserSocialViewMediator::canUnlock() const {
    return isFree() ||
           currencies->isCurrencyAvailableById(CurrencyType::COINS, CurrencyService::UNLOCK_SOCIAL_PRICE);
}

void PopupUnlockUserSocialViewMediator::showOffer() {
    isFree() ? view->showUnlockFree() : view->showUnlockPrice(CurrencyService::UNLOCK_SOCIAL_PRICE);
    canUnlock() ? view->showUnlockButton() : view->showBuyButton();
}

void PopupUnlockUserSocialViewMediator::onButton() {
    if (!canUnlock()) return market->open({.openPage = "coins.caption"});
    view->data->unlockSocial();
    popups->closePopup(*view);
}

} // namespace poker::profile
