#pragma once

#include <map>
#include <memory>

#include "foundation/models/Model.h"

namespace poker {
class ItemStore;
}

namespace poker::foundation {

class SettingEvent;

// The name of a setting together with its type, so that its readers don't repeat it.
template <class T>
struct Setting {
    std::string_view name;
    constexpr operator std::string_view() const { return name; }
};

struct SettingName {
    static constexpr Setting<bool> SOUND_ON{"sound_on"};
    static constexpr Setting<bool> MUSIC_ON{"music_on"};
    static constexpr Setting<Any> LAST_TABLE_CRITERIA{"last_table_criteria"}; // a TableCriteria, or none
    static constexpr Setting<bool> COMBO_ON{"combo_on"};
    static constexpr Setting<bool> REBUY_ON{"rebuy_on"};
    static constexpr Setting<bool> VIBRATION_ON{"vibration_on"};
    static constexpr Setting<Text> LANGUAGE{"language"};
    static constexpr Setting<double> LAST_ENTRY_DATE{"last_entry_date"}; // by the server's clock
    static constexpr Setting<bool> SHOW_RATE_US{"show_rate_us"};
    static constexpr Setting<bool> DO_NOT_SHOW_MOBILE_LINKS{"do_not_show_mobile_links"};
};

// What a SettingEvent carries.
struct SettingChange {
    Any value;
};

// The player's settings. They are read once from the device; each change is stored at once and then raises
// the setting's own SettingEvent.
//
//     if (settings->getSettingValue(SettingName::SOUND_ON)) …
//     settings->setSetting(SettingName::SOUND_ON, false);
class SettingsManager final : public Model {
public:
    SettingsManager();
    ~SettingsManager() override;

    template <class T>
    T getSettingValue(const Setting<T>& setting) const {
        if constexpr (std::is_same_v<T, Any>) {
            return valueOf(setting);
        } else {
            return valueOf(setting).template get<T>();
        }
    }
    // A name that is no setting's, or a value of another type, is logged and changes nothing.
    void setSetting(std::string_view name, Any value);

private:
    struct ObjectType;
    struct SettingItem {
        EventName<SettingEvent, SettingChange> eventType;
        const ObjectType* objectType;
        Any value; // at first the default
    };

    const Any& valueOf(std::string_view name) const;
    void read(std::string_view name, SettingItem& item) const;
    void save(std::string_view name, const SettingItem& item);

    std::map<std::string_view, SettingItem> items_;
    std::unique_ptr<ItemStore> store_; // none when the browser refuses one: then nothing persists
};

} // namespace poker::foundation
