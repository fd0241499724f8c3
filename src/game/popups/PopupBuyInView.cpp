#include "game/popups/PopupBuyInView.h"

#include "foundation/format/NumberFormatter.h"
#include "foundation/locale/LocaleUtil.h"
#include "profile/CurrencyContainer.h"

namespace poker::game {

using foundation::NumberFormatter;

PopupBuyInView::PopupBuyInView() {
    setSize(SHP(Size{120, 90}), SHP(Size{81, 60}));
    setMainLayout(Column{
        .gap = DEFAULT_INDENT, .horizontal = HorizontalAlign::CENTER, .vertical = VerticalAlign::MIDDLE});
    add(make<Label>(phrase("popups.buyIn.mainTitle"), "style_label_myriad_pro_semi_bold_medium_centered"),
        {.percentWidth = 100})
        ->setWordWrap(true);
    availableChips_ = addChipsRow(*add(Row{.gap = GAP}), phrase("popups.buyIn.available"));
    deposit_ = add(make<DepositSlider>(), {.percentWidth = 100});
    deposit_->listen(ON_SLIDER_CHANGE, this, [this] {
        deposit_->setChosenText(NumberFormatter::format(sliderValue(), 14));
        raise(ON_SLIDER_CHANGE);
    });
    autoRebuyCheck_ = add(make<Check>(phrase("popups.buyIn.autoRenewal")));
    autoRebuyCheck_->setSelected(true);
    timeLabel_ = add("");
    actionButton_ = add(make<Button>(), {.height = CONTROL_SIZE});
    actionButton_->setMinWidth(SHP(35));
    actionButton_->listen(ControlEvent::TRIGGERED, this, [this] { raise(ON_BUTTON_ACTION_TRIGGERED); });
}

void PopupBuyInView::setMinDeposit(double value) {
    deposit_->slider().setMinimum(value);
    deposit_->setMinText(NumberFormatter::format(value, 5));
}
void PopupBuyInView::setMaxDeposit(double value) {
    deposit_->slider().setMaximum(value);
    deposit_->setMaxText(NumberFormatter::format(value, 5));
}
void PopupBuyInView::setPlayerChips(double chips) {
    availableChips_->setText(NumberFormatter::format(chips, 5));
}

void PopupBuyInView::setActionButtonPlayMode() {
    actionButton_->setLabel(phrase("popups.buyIn.actionButton.play"));
    actionButton_->setStyleName("theme_style_name_button_action_green");
}
void PopupBuyInView::setActionButtonBuyMode() {
    actionButton_->setLabel(phrase("popups.buyIn.actionButton.buyChips"));
    actionButton_->setStyleName("theme_style_name_button_action_red");
}

void PopupBuyInView::setCountDown(const std::string& text) {
    timeLabel_->setText(Words::phrase([text] {
        return foundation::LocaleUtil::getInstance()->getPhrase("popups.buyIn.reservationTitle") + text;
    }));
}

} // namespace poker::game
