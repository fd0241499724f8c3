#include "profile/gifts/PopupSendGiftView.h"

#include "assets/resources/ResourceService.h"
#include "controls/RemoteImage.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/format/NumberFormatter.h"
#include "foundation/platform/SystemUtil.h"
#include "game/PokerGameModel.h"
#include "kit/Callout.h"
#include "kit/Rows.h"
#include "mvc/DirectCommandMap.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/gifts/GiftCommands.h"
#include "player/gifts/GiftsService.h"
#include "player/gifts/UserGiftsModel.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserVIPModel.h"
#include "profile/CurrencyContainer.h"
#include "profile/gifts/SendGiftsCommand.h"

namespace poker::profile {

using controls::RemoteImage;
using foundation::SystemUtil;
using player::CurrencyType;

PopupSendGiftView::PopupSendGiftView(const Ref<Control>& messageComponent)
    : input_(messageComponent.as<TextInput>()) {
    setSize(SHP(Size{100, 75}), SHP(Size{85, 60}));
    button_ = add(make<Button>(), {.center = 0, .bottom = 0});
    button_->setMinWidth(WIDE_CONTROL_SIZE);
    button_->listen(ControlEvent::TRIGGERED, this, [this] { raise(ON_BUTTON_SEND_TRIGGERED); });
    add(messageComponent, {.left = 0, .right = 0, .bottom = DEFAULT_INDENT, .above = button_});
    if (input_) input_->setMaxChars(player::SendGiftCommand::MAX_CHARS_MESSAGE);

    constexpr double LOADING_BAR = 20;
    picture_ =
        add(make<RemoteImage>(Text(), RemoteImage::Turn::NEXT),
            {.left = 0, .top = 0, .bottom = DEFAULT_INDENT, .above = messageComponent, .percentWidth = 45});
    picture_->setBackgroundSkin(picture("circle_shadow"));
    picture_->setLoadingBarSize(LOADING_BAR);

    const auto details =
        add(Column{.gap = GAP, .vertical = VerticalAlign::MIDDLE}, {.left = DEFAULT_INDENT,
                                                                    .after = picture_,
                                                                    .right = 0,
                                                                    .top = 0,
                                                                    .bottom = DEFAULT_INDENT,
                                                                    .above = messageComponent});
    price_ = details->add(make<CurrencyContainer>(), {.height = CONTROL_SIZE});
    price_->setIconPosition(CurrencyContainer::IconSide::RIGHT);
    duration_ = details->add(make<Label>());
    visibility_->setSelectionRequired(false);
    addVisibility(*details, "popups.sendGift.privateRadioLabel", "popups.sendGift.toolTipPrivateRadioLabel");
    addVisibility(*details, "popups.sendGift.anonymousLabel", "popups.sendGift.toolTipAnonymousRadioLabel");
    if (SystemUtil::isAppRuntime()) {
        const auto info = details->add(make<Button>("", "theme_style_name_button_gift_info"));
        info->listen(ControlEvent::TRIGGERED, this, [this, info = info.get()] { explainVisibility(*info); });
    }
    vip_ = add(picture("gift_vip_icon"), {.right = 0, .top = 0, .height = explicitHeight() / 5.5});
}

void PopupSendGiftView::addVisibility(LayoutGroup& to, const char* label, const char* toolTip) {
    const auto choice = to.add(make<Check>(phrase(label)));
    if (!SystemUtil::isAppRuntime()) choice->setToolTip(phrase(toolTip));
    visibility_->addItem(choice);
}

void PopupSendGiftView::explainVisibility(Button& asked) {
    const auto line = [](const char* label, const char* meaning) {
        return phrase(label).text() + " - " + phrase(meaning).text();
    };
    Callout::show(
        make<Label>(line("popups.sendGift.privateRadioLabel", "popups.sendGift.toolTipPrivateRadioLabel") +
                        " \n" +
                        line("popups.sendGift.anonymousLabel", "popups.sendGift.toolTipAnonymousRadioLabel"),
                    "style_label_tool_tip"),
        asked, {IconPosition::RIGHT});
}

void PopupSendGiftView::setPrice(const player::Currency& price) {
    constexpr int DIGITS = 6;
    price_->setCurrency(price.id);
    price_->setText(foundation::NumberFormatter::format(price.amount, DIGITS));
}

void PopupSendGiftView::setPicture(const std::string& url) {
    picture_->setUrl(url);
}

void PopupSendGiftView::showSendButton(bool isEnabled) {
    button_->setStyleName("");
    button_->setLabel(phrase("popups.sendGift.sendGiftButtonLabelDefault"));
    button_->setEnabled(isEnabled);
}

void PopupSendGiftView::showBuyButton(Words label, bool isEnabled) {
    button_->setStyleName("theme_style_name_button_action_red");
    button_->setLabel(std::move(label));
    button_->setEnabled(isEnabled);
}

Text PopupSendGiftView::getMessage() const {
    return input_->isEnabled() ? Text(input_->text()) : Text();
}

void PopupSendGiftView::clearInput(bool isEnabled) {
    input_->setText("");
    input_->setEnabled(isEnabled);
    input_->setPrompt(phrase(isEnabled ? "popups.giftsMarketPopup.messageTextActive"
                                       : "popups.giftsMarketPopup.messageTextInactive"));
}

void PopupSendGiftView::onStop() {
    BasePopupView::onStop();
    visibility_->setSelectedIndex(-1);
    picture_->setUrl({});
    data = {};
}

void PopupSendGiftsView::setMessageListCollection() {
    constexpr int MESSAGES = 9;
    const auto messages = make<Items<std::string>>();
    for (int i = 1; i <= MESSAGES; ++i)
        messages->add(phrase("common.gifts.giftMessageAllUsers.message" + std::to_string(i)).text());
    messages_->setDataProvider(messages);
    messages_->setSelectedIndex(0);
}

void PopupSendGiftViewMediator::initialize() {
    gift_ = view->data.gift;
    showGift();
    view->listen(PopupSendGiftView::ON_BUTTON_SEND_TRIGGERED, this, &PopupSendGiftViewMediator::onButton);
    me->currencies().updateSignal.add(bind(this, [this] { showButton(); }));
    me->vip().isVIP.changed.add(bind(this, [this] { showButton(); }));
    if (auto* forAll = dynamic_cast<PopupSendGiftsView*>(view.get())) {
        forAll->setMessageListCollection();
        rememberedEvents->listen(foundation::ApplicationEvent::CREATE_GAME, this,
                                 &PopupSendGiftViewMediator::followTable);
    }
    showButton();
}

void PopupSendGiftViewMediator::showGift() {
    constexpr int HOURS_IN_DAY = 24;
    view->setTitle(phrase("common.gifts." + gift_->caption));
    view->setPrice(*gift_->currency);
    view->setVIP(gift_->vip);
    view->setDisplayDuration(
        phrase("popups.sendGift.displayDurationDays", gift_->displayDurationHours / HOURS_IN_DAY));
    view->setPicture(resources->getBigGiftURL(std::string(gift_->iconUrl)));
    gift_->currency->id == CurrencyType::COINS ? view->onInputMessage() : view->offInputMessage();
}

// Called again when the open table is built anew.
void PopupSendGiftViewMediator::followTable(const Ref<game::PokerGameModel>& table) {
    table_ = table;
    tableEvents_.renew();
    const auto onSeat = [this](int, const Text&) { showButton(); };
    tableEvents_.listen(table->places().placeTaken, onSeat);
    tableEvents_.listen(table->places().placeFreed, onSeat);
    tableEvents_.listen(*table, game::PokerGameEvent::DESTROY_GAME, [this] {
        table_ = nullptr;
        showButton();
    });
    showButton();
}

int PopupSendGiftViewMediator::receivers() const {
    if (view->data.user) return 1;
    return table_ ? table_->countPokerPlayersWithOutMePlayer() : 0;
}

bool PopupSendGiftViewMediator::canSend() const {
    return (!gift_->vip || me->isVIP()) &&
           currencies->isCurrencyAvailableById(gift_->currency->id, gift_->currency->amount * receivers());
}

PopupSendGiftViewMediator::Purchase PopupSendGiftViewMediator::missing() const {
    if (gift_->vip && !me->isVIP()) return {"popups.sendGift.sendGiftButtonLabelBuyVIP", "vip.caption"};
    if (gift_->currency->id == CurrencyType::COINS)
        return {"popups.sendGift.sendGiftButtonLabelBuyCoins", "coins.caption"};
    if (gift_->currency->id == CurrencyType::CHIPS)
        return {"popups.sendGift.sendGiftButtonLabelBuyChips", "chips.caption"};
    return {}; // nobody sells that
}

void PopupSendGiftViewMediator::showButton() {
    if (canSend()) return view->showSendButton(view->data.user || table_);
    const Purchase purchase = missing();
    view->showBuyButton(purchase.label ? phrase(purchase.label) : Words(), purchase.label);
}

void PopupSendGiftViewMediator::onButton() {
    if (canSend()) {
        send();
    } else {
        market->open({.openPage = missing().page});
    }
}

void PopupSendGiftViewMediator::send() {
    const auto sent =
        catalogue->getUserGiftItemModelFactory(*gift_, view->getSelectedVisibility(), view->getMessage());
    if (view->data.user) {
        view->data.user->gifts().sendGift(sent);
    } else {
        commands->run<SendGiftsCommand>(table_, gift_, sent);
    }
    onClose();
}

} // namespace poker::profile
