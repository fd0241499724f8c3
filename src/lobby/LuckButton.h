#pragma once

#include "lobby/BottomLobbyView.h"
#include "popup/Windows.h"

namespace poker::lobby {

// Leads to the bonus games.
class LuckButtonMediator final : public Mediator {
public:
    void initialize() override {
        view->setAvailable(BottomLobbyView::BUTTON_LUCK_TRIGGERED, static_cast<bool>(games));
        view->listen(BottomLobbyView::BUTTON_LUCK_TRIGGERED, this, [this] { games->open(); });
    }

private:
    Inject<BottomLobbyView> view;
    Inject<popup::Window<popup::BonusGamesOpening>, OPTIONAL> games;
};

} // namespace poker::lobby
