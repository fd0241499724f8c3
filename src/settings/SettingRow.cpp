#include "settings/SettingRow.h"

#include "controls/View.h"

namespace poker::settings {

SettingRow::SettingRow(const Toggle& toggle) : toggle_(toggle) {
    setLayout(Row{});
    add(make<Label>(phrase(toggle.caption), "style_label_myriad_pro_condensed_small"), {.percentWidth = 50})
        ->setWordWrap(true);
    for (const char* answer : {"popups.toggleSwitch.on", "popups.toggleSwitch.off"})
        choice_->addItem(add(make<controls::ExtendedCheck>(phrase(answer)), {.percentWidth = 25}));
}

void SettingRowMediator::initialize() {
    const Toggle& toggle = view->toggle();
    view->setOn(settings->getSettingValue(toggle.setting));
    view->choice().listen(ControlEvent::CHANGE, this,
                          [this] { settings->setSetting(view->toggle().setting, view->isOn()); });
    bus->listen(toggle.changed, this,
                [this](const foundation::SettingChange& change) { view->setOn(change.value.get<bool>()); });
}

} // namespace poker::settings
