#include "game/popups/PopupRebuyView.h"

#include "foundation/format/NumberFormatter.h"
#include "kernel/Number.h"
#include "profile/CurrencyContainer.h"

namespace poker::game {

using foundation::NumberFormatter;

PopupRebuyView::PopupRebuyView() {
    setSize(SHP(Size{110, 90}), SHP(Size{85, 60}));
    setMainLayout(Column{
        .gap = DEFAULT_INDENT, .horizontal = HorizontalAlign::CENTER, .vertical = VerticalAlign::MIDDLE});
    add(make<Label>(phrase("popups.reBuy.mainTitle"), "style_label_myriad_pro_semi_bold_medium_centered"),
        {.percentWidth = 100})
        ->setWordWrap(true);
    auto onTable = add(Row{.gap = GAP});
    tableChips_ = addChipsRow(*onTable, phrase("popups.reBuy.onTable"));
    increaseChips_ = onTable->add(make<Label>("", "style_label_myriad_pro_semi_bold_small_green"));
    availableChips_ = addChipsRow(*add(Row{.gap = GAP}), phrase("popups.reBuy.availableChips"));
    deposit_ = add(make<DepositSlider>(), {.percentWidth = 100});
    deposit_->listen(ON_SLIDER_CHANGE, this, [this] { raise(ON_SLIDER_CHANGE); });
    explanation_ = add("", {.percentWidth = 100});
    explanation_->setWordWrap(true);
    continueButton_ = add(make<Button>(), {.height = CONTROL_SIZE});
    continueButton_->setMinWidth(SHP(35));
    continueButton_->listen(ControlEvent::TRIGGERED, this, [this] { raise(ON_BUTTON_CONTINUE_TRIGGERED); });
}

void PopupRebuyView::setDeposits(double minDeposit, double maxDeposit) {
    deposit_->setMinText(numberText(minDeposit));
    deposit_->setMaxText(numberText(maxDeposit));
    setDeposit(minDeposit);
    setSliderValue(minDeposit, maxDeposit, minDeposit);
    setIncreaseChips(0);
}
void PopupRebuyView::setSliderValue(double minDeposit, double maxDeposit, double value) {
    deposit_->slider().setMinimum(minDeposit);
    deposit_->slider().setMaximum(maxDeposit);
    deposit_->slider().setValue(value);
}
void PopupRebuyView::setDeposit(double value) {
    deposit_->setChosenText(numberText(value));
}

void PopupRebuyView::allow() {
    setAllowed(true, "popups.reBuy.explanationAllow",
               "style_label_myriad_pro_semi_bold_small_light_gray_centered");
}
void PopupRebuyView::disallow() {
    setAllowed(false, "popups.reBuy.explanationDisallow",
               "style_label_myriad_pro_semi_bold_small_red_centered");
}
void PopupRebuyView::setAllowed(bool isAllowed, const char* explanation, const char* style) {
    deposit_->setAllowed(isAllowed);
    increaseChips_->setEnabled(isAllowed);
    explanation_->setText(phrase(explanation));
    explanation_->setStyleName(style);
}

void PopupRebuyView::setOnTableChips(double value) {
    tableChips_->setText(NumberFormatter::format(value, 5));
}
void PopupRebuyView::setPlayerChips(double value) {
    availableChips_->setText(NumberFormatter::format(value, 5));
}
void PopupRebuyView::setIncreaseChips(double chips) {
    increaseChips_->setText(chips > 0 ? "+" + numberText(chips) : "");
}

void PopupRebuyView::setContinueButtonPlayMode() {
    continueButton_->setLabel(phrase("popups.reBuy.continueButton"));
}
void PopupRebuyView::setContinueButtonBuyMode() {
    continueButton_->setLabel(phrase("popups.reBuy.buyChips"));
    continueButton_->setStyleName("theme_style_name_button_action_red");
}
void PopupRebuyView::setContinueButtonOkMode() {
    continueButton_->setLabel(phrase("popups.settings.ok"));
    continueButton_->setStyleName("theme_style_name_button_action_green");
}

} // namespace poker::game
