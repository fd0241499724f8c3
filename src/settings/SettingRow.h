#pragma once

#include "controls/Buttons.h"
#include "foundation/events/SettingEvent.h"
#include "foundation/settings/SettingsManager.h"
#include "kit/LayoutGroup.h"
#include "mvc/Mediator.h"

namespace poker::settings {

// A setting that is on or off.
struct Toggle {
    const char* caption;
    foundation::Setting<bool> setting;
    EventName<foundation::SettingEvent, foundation::SettingChange> changed;
};

// Its caption, and a box for each of the two: a tap on either one flips the setting. Whoever changes it
// elsewhere, the row follows.
class SettingRow final : public Styled<SettingRow, LayoutGroup> {
public:
    explicit SettingRow(const Toggle& toggle);

    const Toggle& toggle() const noexcept { return toggle_; }
    bool isOn() const { return choice_->selectedIndex() == 0; }
    void setOn(bool isOn) { choice_->setSelectedIndex(isOn ? 0 : 1); }
    // Raises "change".
    controls::SelectToggleGroup& choice() const { return *choice_; }

private:
    Toggle toggle_;
    Ref<controls::SelectToggleGroup> choice_ = make<controls::SelectToggleGroup>();
};

class SettingRowMediator final : public Mediator {
public:
    void initialize() override;

private:
    Inject<SettingRow> view;
    Inject<foundation::SettingsManager> settings;
};

} // namespace poker::settings
