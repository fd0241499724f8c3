#pragma once

#include "game/view/chips/ChipsContainer.h"

namespace poker::game {

// A seat's bet flies from the player to its stack.
class BetBehaviour final : public Object {
public:
    // Puts the stack into the layer.
    BetBehaviour(Ref<ChipsContainer> layer, Ref<StackOfChips> stack, Point seat, Point place, int index);

    // Instead of the bet before.
    void bet(double amount, bool animate);
    // With its stack.
    void clear();

private:
    Ref<ChipsContainer> layer_;
    Ref<StackOfChips> stack_;
    Point seat_;
};

// A seat's bet flies to the croupier, and is gone.
class CollectBehaviour final : public Object {
public:
    CollectBehaviour(Ref<ChipsContainer> layer, Ref<StackOfChips> stack, Point croupier)
        : layer_(std::move(layer)), stack_(std::move(stack)), croupier_(croupier) {}
    void collect();

private:
    Ref<ChipsContainer> layer_;
    Ref<StackOfChips> stack_;
    Point croupier_;
};

// A single chip flies from the player to the croupier.
class TipsBehaviour final : public Object {
public:
    TipsBehaviour(Ref<ChipsContainer> layer, Point seat, Point croupier)
        : layer_(std::move(layer)), seat_(seat), croupier_(croupier) {}
    void tips(double amount);

private:
    Ref<ChipsContainer> layer_;
    Point seat_;
    Point croupier_;
};

} // namespace poker::game
