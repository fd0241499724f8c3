#pragma once

#include "mvc/Command.h"

namespace poker::foundation {
class ApplicationProperties;
}

namespace poker::market {

// Makes the store of the device.
class BootstrapMarketConfigCommand final : public Command {
public:
    void execute() override;

private:
    Inject<foundation::ApplicationProperties> properties;
};

} // namespace poker::market
