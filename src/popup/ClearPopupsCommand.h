#pragma once

#include "mvc/Command.h"
#include "mvc/Injector.h"
#include "popup/IPopupManager.h"

namespace poker::popup {

// Every window goes for good; what is opened next is made anew.
class ClearPopupsCommand final : public Command {
public:
    void execute() override {
        if (!popups) return;
        popups->closeAll(true);
        popups->clearPool();
    }

private:
    Inject<IPopupManager, OPTIONAL> popups;
};

} // namespace poker::popup
