#include "game/popups/DepositSlider.h"

#include "player/currencies/Currency.h"
#include "profile/CurrencyContainer.h"

namespace poker::game {

DepositSlider::DepositSlider() {
    setLayout(Column{.gap = TINY_INDENT});
    auto line = add(make<LayoutGroup>(), {.height = MIDDLE_CONTROL_SIZE, .percentWidth = 100});
    line->setLayout(make<AnchorLayout>());
    least_ = line->add("", {.left = 0, .middle = 0});
    chosen_ = line->add(make<Label>("", "style_label_myriad_pro_semi_bold_medium"), CENTERED);
    most_ = line->add("", {.right = 0, .middle = 0});
    slider_ = add(make<controls::ExtendedSlider>(), {.percentWidth = 100});
    slider_->setStep(10);
    slider_->listen(ControlEvent::CHANGE, this, [this] { raise(ON_SLIDER_CHANGE); });
}

void DepositSlider::setAllowed(bool isAllowed) {
    for (Control* part : {static_cast<Control*>(least_.get()), static_cast<Control*>(chosen_.get()),
                          static_cast<Control*>(most_.get()), static_cast<Control*>(slider_.get())})
        part->setEnabled(isAllowed);
}

Ref<profile::CurrencyContainer> addChipsRow(LayoutGroup& row, Words caption) {
    row.add(std::move(caption));
    auto chips = row.add(make<profile::CurrencyContainer>(), {.height = MIDDLE_CONTROL_SIZE});
    chips->setCurrency(player::CurrencyType::CHIPS);
    return chips;
}

} // namespace poker::game
