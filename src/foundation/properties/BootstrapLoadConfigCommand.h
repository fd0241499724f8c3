#pragma once

#include "foundation/properties/ApplicationProperties.h"
#include "mvc/Command.h"
#include "mvc/ILogger.h"
#include "mvc/Injector.h"

namespace poker::foundation {

// Fills the properties at the start: those of the release stage, the edition's over them, and over those what
// the hosting page or the machine brings.
class BootstrapLoadConfigCommand final : public Command {
public:
    void execute() override;

private:
    void readPage();

    Inject<ApplicationProperties> properties;
    Inject<ILogger> logger;
};

} // namespace poker::foundation
