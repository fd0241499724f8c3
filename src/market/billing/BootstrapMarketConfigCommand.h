#pragma once

#include "mvc/Command.h"
#include "mvc/Injector.h"

namespace poker::market {

// Makes the store of the device available.
class BootstrapMarketConfigCommand final : public Command {
public:
    void execute() override;

private:
    Inject<Injector> injector;
};

} // namespace poker::market
