#include "foundation/settings/SettingsManager.h"

#include "foundation/events/SettingEvent.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/storage/StorageManager.h"
#include "kernel/Trace.h"
#include "runtime/ItemStore.h"
#include "runtime/ObjectEncoding.h"
#include "table/TableCriteria.h"

namespace poker::foundation {

// A type that settings can have.
struct SettingsManager::ObjectType {
    TypeId type;
    std::string (*encode)(const Any& value);
    Any (*decode)(std::string_view bytes);

    template <class T>
    static const ObjectType* of() {
        static constexpr ObjectType type{
            typeId<T>(), [](const Any& value) { return encodeObject(value.get<T>()); },
            [](std::string_view bytes) -> Any { return decodeObject<T>(bytes); }};
        return &type;
    }
};

SettingsManager::SettingsManager() {
    using Name = SettingName;
    using Event = SettingEvent;
    const ObjectType* flag = ObjectType::of<bool>();
    items_ = {
        {Name::SOUND_ON, {Event::ON_SOUND_ON_SETTING_CHANGE, flag, true}},
        {Name::MUSIC_ON, {Event::ON_MUSIC_ON_SETTING_CHANGE, flag, false}},
        {Name::LAST_TABLE_CRITERIA,
         {Event::ON_LAST_TABLE_CRITERIA_SETTING_CHANGE, ObjectType::of<table::TableCriteria>(), nullptr}},
        {Name::COMBO_ON, {Event::ON_COMBO_ON_SETTING_CHANGE, flag, true}},
        {Name::REBUY_ON, {Event::ON_REBUY_ON_SETTING_CHANGE, flag, true}},
        {Name::VIBRATION_ON, {Event::ON_VIBRATION_ON_SETTING_CHANGE, flag, true}},
        {Name::LANGUAGE, {Event::ON_LANGUAGE_SETTING_CHANGE, ObjectType::of<Text>(), ""}},
        {Name::LAST_ENTRY_DATE, {Event::ON_LAST_ENTRY_DATE_SETTING_CHANGE, ObjectType::of<double>(), 0.0}},
        {Name::SHOW_RATE_US, {Event::ON_SHOW_RATE_US_SETTING_CHANGE, flag, true}},
        {Name::DO_NOT_SHOW_MOBILE_LINKS, {Event::IS_AWARDED_SETTING_CHANGE, flag, false}},
    };
    try {
        store_ = openStore("ZOPSettings" + std::to_string(EnvironmentUtil::gameVersionCode()));
    } catch (...) {
        trace("Cannot create SharedObject.");
    }
    for (auto& [name, item] : items_)
        read(name, item);
}

SettingsManager::~SettingsManager() = default;

// What can't be read stays at its default.
void SettingsManager::read(std::string_view name, SettingItem& item) const {
    if (!store_) return;
    try {
        if (const Maybe<std::string> bytes = store_->getItem(name))
            item.value = item.objectType->decode(*bytes);
    } catch (...) {
    }
}

void SettingsManager::save(std::string_view name, const SettingItem& item) {
    if (!store_) return;
    try {
        store_->setItem(name, item.objectType->encode(item.value));
    } catch (...) {
        logger->error("Setting {0} is not saved: {1}", name, currentError());
    }
}

const Any& SettingsManager::valueOf(std::string_view name) const {
    const auto found = items_.find(name);
    if (found == items_.end()) throw ArgumentError("There is no setting " + std::string(name));
    return found->second.value;
}

void SettingsManager::setSetting(std::string_view name, Any value) {
    const auto found = items_.find(name);
    if (found == items_.end()) {
        logger->error("Set setting error: Setting {0} is not initialized", name);
        return;
    }
    SettingItem& item = found->second;
    const ObjectType& type = *item.objectType;
    if (type.type == typeId<double>() && value.find<std::int32_t>()) value = value.number();
    if (value.type() != type.type) {
        logger->error("Set setting {0} error: Wrong setting Type, use {1}", name, type.type->name());
        return;
    }
    if (!item.value.isNone() && type.encode(item.value) == type.encode(value)) {
        logger->info("Setting {0} value {1} is not changed", name, value);
        return;
    }
    item.value = std::move(value);
    save(name, item);
    eventDispatcher->raise(item.eventType, {item.value});
}

} // namespace poker::foundation
