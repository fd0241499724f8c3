#pragma once

#include "game/view/chips/StackOfChips.h"

namespace poker::game {

// All chips on the table: the stack of each seat's bet, and that of each pot.
class ChipsContainer final : public DisplayContainer {
public:
    // Chips that leave a stack fly in the other layer, above the board.
    ChipsContainer(Ref<DisplayContainer> flyingChips, double chipSize, double stackScale = 1);

    void addPlayerStack(const Ref<StackOfChips>& stack, Point position, int seat);
    void addBankStack(const Ref<StackOfChips>& stack, Point position, int pot);
    void removeStackOfChips(const Ref<StackOfChips>& stack);
    // None when there is no such stack.
    Ref<StackOfChips> getPlayerStackByIndex(int seat) const;
    Ref<StackOfChips> getBankStackByIndex(int pot) const;

    // Into the flying layer.
    void moveChip(const Ref<Chip>& chip) { flyingChips_->addChild(chip); }
    // Empties all stacks. They stay.
    void clear();
    void dispose() override;

    ChipsFactory& factory() const noexcept { return *factory_; }

private:
    void addStackOfChips(const Ref<StackOfChips>& stack, Point position, std::string name);
    Ref<StackOfChips> find(const std::string& name) const;

    Ref<DisplayContainer> flyingChips_;
    Ref<ChipsFactory> factory_;
    double stackScale_;
    std::vector<Ref<StackOfChips>> stacks_;
};

} // namespace poker::game
