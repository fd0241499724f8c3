#include "game/view/chips/ChipsContainer.h"

#include <algorithm>

namespace poker::game {

ChipsContainer::ChipsContainer(Ref<DisplayContainer> flyingChips, double chipSize, double stackScale)
    : flyingChips_(std::move(flyingChips)), factory_(make<ChipsFactory>(chipSize)), stackScale_(stackScale) {}

void ChipsContainer::addPlayerStack(const Ref<StackOfChips>& stack, Point position, int seat) {
    addStackOfChips(stack, position, "player_" + std::to_string(seat));
}

void ChipsContainer::addBankStack(const Ref<StackOfChips>& stack, Point position, int pot) {
    addStackOfChips(stack, position, "bank_" + std::to_string(pot));
}

void ChipsContainer::addStackOfChips(const Ref<StackOfChips>& stack, Point position, std::string name) {
    stack->setName(std::move(name));
    stack->setLayers(*this, *flyingChips_, factory_);
    stack->sizeOnFelt = stackScale_;
    stack->moveTo(position.x, position.y);
    addChildAt(stack, 0); // below all chips
    stack->validate();    // its size tells where chips stand
    stacks_.push_back(stack);
}

void ChipsContainer::removeStackOfChips(const Ref<StackOfChips>& stack) {
    const Ref<StackOfChips> removed = stack;
    std::erase(stacks_, removed);
    removed->removeFromParent();
}

Ref<StackOfChips> ChipsContainer::getPlayerStackByIndex(int seat) const {
    return find("player_" + std::to_string(seat));
}

Ref<StackOfChips> ChipsContainer::getBankStackByIndex(int pot) const {
    return find("bank_" + std::to_string(pot));
}

Ref<StackOfChips> ChipsContainer::find(const std::string& name) const {
    const auto found = std::ranges::find(stacks_, name, [](const auto& stack) { return stack->name(); });
    return found == stacks_.end() ? nullptr : *found;
}

void ChipsContainer::clear() {
    for (const Ref<StackOfChips>& stack : stacks_)
        stack->clear();
}

void ChipsContainer::dispose() {
    clear();
    stacks_.clear();
    DisplayContainer::dispose();
}

} // namespace poker::game
