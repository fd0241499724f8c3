#pragma once

#include "game/view/chips/ChipsContainer.h"
#include "kernel/Signal.h"
#include "kernel/Subject.h"

namespace poker::game {

// The croupier puts chips into the pots.
class PutChipsBehavior final : public Object {
public:
    PutChipsBehavior(Ref<ChipsContainer> layer, Point croupier, std::vector<Point> pots)
        : layer_(std::move(layer)), croupier_(croupier), pots_(std::move(pots)) {}

    // Instead of what the pot held. Reports once all lie there, and only what is animated.
    void put(int pot, double amount, bool animate, const Callback<>& onComplete = {});
    Signal<> putChipsComplete;
    // All stacks, the seats' too.
    void clear();

private:
    Ref<ChipsContainer> layer_;
    Point croupier_;
    std::vector<Point> pots_;
    Subject flights_{this};
};

} // namespace poker::game
