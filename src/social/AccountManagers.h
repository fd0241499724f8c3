#pragma once

#include "mvc/ILogger.h"
#include "mvc/Injector.h"
#include "social/ISocialService.h"

namespace poker::foundation {
class ApplicationProperties;
}

namespace poker::social {

// A desktop has the name that the settings give it.
class DevAccountManager final : public Object, public IAccountManager {
public:
    Text getUserName() override;
    Text getDeviceId() override { return getUserName(); }

private:
    Inject<foundation::ApplicationProperties> properties;
};

class AndroidAccountManager final : public Object, public IAccountManager {
public:
    Text getUserName() override;
    Text getDeviceId() override;
    Text getOldDeviceID() override;

private:
    Inject<ILogger> logger;
    Text deviceId_; // the same for the whole run
};

class IosAccountManager final : public Object, public IAccountManager {
public:
    // Throws an EnvironmentError on other devices.
    IosAccountManager();
    Text getUserName() override;
    Text getDeviceId() override;

private:
    Inject<ILogger> logger;
};

} // namespace poker::social
