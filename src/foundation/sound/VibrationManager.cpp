#include "foundation/sound/VibrationManager.h"

#include "foundation/platform/SystemUtil.h"
#include "foundation/settings/SettingsManager.h"
#include "foundation/sound/Vibes.h"

namespace poker::foundation {

const Ref<VibrationManager>& VibrationManager::getInstance() {
    static const Ref<VibrationManager> instance = make<VibrationManager>();
    return instance;
}

VibrationManager::VibrationManager() {
    if (SystemUtil::isDesktop()) {
        vibe_ = make<DevVibe>();
    } else {
        vibe_ = make<MobileVibe>();
    }
}
VibrationManager::~VibrationManager() = default;

void VibrationManager::initialize(const Ref<SettingsManager>& settings) {
    settings_ = settings;
}

void VibrationManager::vibrate(float duration) {
    if (isActive_ && settings_ && settings_->getSettingValue(SettingName::VIBRATION_ON))
        vibe_->vibrate(duration);
}

} // namespace poker::foundation
