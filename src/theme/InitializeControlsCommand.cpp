#include "theme/InitializeControlsCommand.h"

#include "assets/AssetUtil.h"
#include "foundation/Wiring.h"
#include "foundation/errors/StartupErrors.h"
#include "theme/ApplicationModel.h"

namespace poker::theme {

void InitializeControlsCommand::execute() {
    try {
        model->theme().initializeControls(*assets, *looks);
    } catch (const Error& error) {
        logger->fatal("The controls can't be dressed: {0}", error.text());
        return dispatchComplete(false,
                                make<foundation::AssetsError>(foundation::AssetsError::ASSETS_LOAD_ERROR));
    }
    dispatchComplete(true);
}

} // namespace poker::theme
