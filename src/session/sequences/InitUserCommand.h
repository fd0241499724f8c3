#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "mvc/ILogger.h"

namespace poker::session {

// The player's balances, achievements, collections and respects, and the pushes that keep them true.
class InitUserCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    void subscribe();

    Inject<Injector> injector;
    Inject<ILogger> logger;
};

} // namespace poker::session
