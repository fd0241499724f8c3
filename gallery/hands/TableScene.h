#pragma once

#include "TableLayouts.h"
#include "game/view/TableView.h"
#include "game/view/cards/DistributeFromCroupierToBoardBehaviour.h"
#include "game/view/chips/BetBehaviour.h"
#include "game/view/chips/PutChipsBehavior.h"
#include "game/view/seats/PlaceView.h"

namespace poker::gallery {

// A table with its players, where nobody has dealt yet.
class TableScene : public LayoutGroup {
public:
    struct Kind {
        int seats = 9;
        bool isVideo = false;
        bool isVip = false;
        int cards = 2;       // in a hand
        bool isFull = false; // otherwise one seat is free, and one reserved
    };
    explicit TableScene(const Kind& kind);

    game::TableView& table() const { return *table_; }

protected:
    Ref<game::TableView> table_;
    Ref<game::DistributeFromCroupierToBoardBehaviour> board_;
    std::vector<Ref<game::PocketView>> pockets_; // of those who play
    std::vector<Ref<game::BetBehaviour>> bets_;  // theirs
    std::vector<Ref<game::CollectBehaviour>> collects_;
    Ref<game::PutChipsBehavior> bank_;

private:
    void fillSeat(game::PlaceView& seat, const game::PlaceMeta& place, const Kind& kind);
};

// All that can lie there at once: open cards, bets, the board and four pots.
class FullTable final : public TableScene {
public:
    explicit FullTable(const Kind& kind);
    const std::vector<Ref<game::Card>>& boardCards() const { return board_->cards(); }
};

} // namespace poker::gallery
