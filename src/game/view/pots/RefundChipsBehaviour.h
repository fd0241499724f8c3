#pragma once

#include "game/view/chips/PutChipsBehavior.h"
#include "table/records/GameContracts.h"

namespace poker::game {

// Gives a bet back that nobody has called: the croupier puts it beside the pots, and from there it flies to
// its player.
class RefundChipsBehaviour final : public Object {
public:
    RefundChipsBehaviour(Ref<ChipsContainer> layer, Ref<PutChipsBehavior> putting)
        : layer_(std::move(layer)), putting_(std::move(putting)) {}

    // stack: the one after those of the pots.
    void refund(const table::PotContract& refund, Point seat, int stack);
    // Chips that fly already go on.
    void clear() { refund_.renew(); }

private:
    void flyBack(Point seat, int stack);

    Ref<ChipsContainer> layer_;
    Ref<PutChipsBehavior> putting_;
    Subject refund_{this};
};

} // namespace poker::game
