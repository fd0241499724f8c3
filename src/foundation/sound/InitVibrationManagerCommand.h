#pragma once

#include "foundation/settings/SettingsManager.h"
#include "foundation/sound/VibrationManager.h"
#include "mvc/Command.h"
#include "mvc/Injector.h"

namespace poker::foundation {

// Start-up: from here on phones vibrate, as the player's setting wants it.
class InitVibrationManagerCommand final : public Command {
public:
    void execute() override { VibrationManager::getInstance()->initialize(settings); }

private:
    Inject<SettingsManager> settings;
};

} // namespace poker::foundation
