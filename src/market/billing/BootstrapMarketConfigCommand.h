#pragma once

#include "mvc/Command.h"
#include "mvc/DirectCommandMap.h"

namespace poker::foundation {
class ApplicationProperties;
}

namespace poker::market {

// Makes the store of the device. A simulated one tells the server who has paid.
class BootstrapMarketConfigCommand final : public Command {
public:
    void execute() override;

private:
    Inject<DirectCommandMap> commands;
    Inject<foundation::ApplicationProperties> properties;
};

} // namespace poker::market
