#pragma once

#include "kit/Drawers.h"

namespace poker::game {

class GameSidePanelView;
class GameView;

// The game screen, and the side panel that slides over it.
class GameDrawers final : public Drawers {
public:
    GameDrawers();

    GameView& game() const { return *game_; }

protected:
    void onAddedToStage() override;

private:
    Ref<GameView> game_;
    Ref<GameSidePanelView> sidePanel_;
};

} // namespace poker::game
