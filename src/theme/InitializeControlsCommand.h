#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "mvc/ILogger.h"

namespace poker::assets {
class AssetUtil;
}
namespace poker::foundation {
class Looks;
}

namespace poker::theme {

class ApplicationModel;

// The theme takes its pictures: a missing one ends the start.
class InitializeControlsCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    Inject<ApplicationModel> model;
    Inject<assets::AssetUtil> assets;
    Inject<foundation::Looks> looks;
    Inject<ILogger> logger;
};

} // namespace poker::theme
