#pragma once

#include "game/PokerGameModel.h"

namespace poker::lobby {

// A table as the lobby shows it: who sits there. It knows nothing of their hands.
class LobbyPokerGameModel final : public game::PokerGameModel {
public:
    void setPlayers(const List<table::PokerPlayerContract>& contracts) override {
        PokerGameModel::setPlayers(contracts);
        for (const auto& player : game::PokerPlayersModel::Players(players().players())) {
            if (isGameValid() && places().hasPlace(player->index())) addPlayerToPlace(player);
        }
    }
    void onGameUpdate(const table::GameContractWrapper*) override {}
    void onPlayerCardsUpdate(const table::UpdatePokerPlayerCardContract*) override {}
    void onTipsChipsPlayer(const table::TipsChipsDealerContract*) override {}

protected:
    void initialize() override { makePlayers(); }
};

} // namespace poker::lobby
