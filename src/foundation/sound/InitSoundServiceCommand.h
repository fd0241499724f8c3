#pragma once

#include "foundation/device/IDeviceStatusManager.h"
#include "foundation/settings/SettingsManager.h"
#include "foundation/sound/SoundService.h"
#include "kernel/EventDispatcher.h"
#include "mvc/Command.h"
#include "mvc/Injector.h"

namespace poker::foundation {

// Start-up: from here on there are sounds, as the player's settings want them.
class InitSoundServiceCommand final : public Command {
public:
    void execute() override { SoundService::getInstance()->initialize(*dispatcher, *settings, *device); }

private:
    Inject<EventDispatcher> dispatcher;
    Inject<SettingsManager> settings;
    Inject<IDeviceStatusManager> device;
};

} // namespace poker::foundation
