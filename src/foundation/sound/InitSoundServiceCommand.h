#pragma once

#include "connection/network/IDeviceStatusManager.h"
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
    Inject<connection::IDeviceStatusManager> device;
};

} // namespace poker::foundation
