#pragma once

#include "mvc/Mediator.h"

namespace poker {
class Stage;
}
namespace poker::popup {
class PopupManager;
}

namespace poker::lobby {

// What every edition's lobby does.
class BaseLobbyViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    Inject<Stage> stage{"nativeStage"};
    Inject<popup::PopupManager> popups;
};

} // namespace poker::lobby
