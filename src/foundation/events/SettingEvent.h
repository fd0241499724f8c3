#pragma once

#include "kernel/Event.h"

namespace poker::foundation {

struct SettingChange;

// One per persisted setting, raised when it changes.
class SettingEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<SettingEvent, SettingChange> ON_SOUND_ON_SETTING_CHANGE{
        "on_sound_on_setting_change"};
    static constexpr EventName<SettingEvent, SettingChange> ON_MUSIC_ON_SETTING_CHANGE{
        "on_music_on_setting_change"};
    static constexpr EventName<SettingEvent, SettingChange> ON_LAST_TABLE_CRITERIA_SETTING_CHANGE{
        "on_last_table_criteria_setting_change"};
    static constexpr EventName<SettingEvent, SettingChange> ON_COMBO_ON_SETTING_CHANGE{
        "on_combo_on_setting_change"};
    static constexpr EventName<SettingEvent, SettingChange> ON_REBUY_ON_SETTING_CHANGE{
        "on_rebuy_on_setting_change"};
    static constexpr EventName<SettingEvent, SettingChange> ON_VIBRATION_ON_SETTING_CHANGE{
        "on_vibration_on_setting_change"};
    static constexpr EventName<SettingEvent, SettingChange> ON_LANGUAGE_SETTING_CHANGE{
        "on_language_setting_change"};
    static constexpr EventName<SettingEvent, SettingChange> ON_LAST_ENTRY_DATE_SETTING_CHANGE{
        "on_last_entry_date_setting_change"};
    static constexpr EventName<SettingEvent, SettingChange> ON_SHOW_RATE_US_SETTING_CHANGE{
        "on_show_rate_us_setting_change"};
    static constexpr EventName<SettingEvent, SettingChange> IS_AWARDED_SETTING_CHANGE{
        "is_awarded_setting_change"};
};

} // namespace poker::foundation
