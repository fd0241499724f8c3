#pragma once

#include "mvc/Command.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/Injector.h"

namespace poker::foundation {
class ApplicationProperties;
}

namespace poker::market {

// Makes the store of the device available.
class BootstrapMarketConfigCommand final : public Command {
public:
    void execute() override;

private:
    Inject<Injector> injector;
    Inject<DirectCommandMap> commands;
    Inject<foundation::ApplicationProperties> properties;
};

} // namespace poker::market
