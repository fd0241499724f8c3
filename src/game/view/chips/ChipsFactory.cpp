#include "game/view/chips/ChipsFactory.h"

#include "display/Animator.h"

namespace poker::game {

namespace {
constexpr std::size_t FIRST_CHIPS = 10;
}

ChipsFactory::ChipsFactory(double chipSize)
    : spare_(FIRST_CHIPS, [chipSize] { return make<Chip>(chipSize); }) {}

std::vector<double> ChipsFactory::getChipMarkerBundle(double amount) {
    std::vector<double> bundle;
    for (double rest = std::floor(amount); rest >= 1; rest -= bundle.back())
        bundle.push_back(bundle.size() + 1 < MAX_CHIPS ? Chip::markerOf(rest) : rest);
    return bundle;
}

Chips ChipsFactory::getChips(double amount) {
    Chips chips;
    for (const double value : getChipMarkerBundle(amount))
        chips.push_back(getChip(value));
    return chips;
}

Ref<Chip> ChipsFactory::getChip(double amount) {
    Ref<Chip> chip = spare_.get();
    chip->setAmount(amount);
    return chip;
}

void ChipsFactory::releaseChip(const Ref<Chip>& chip) {
    if (spare_.contains(chip)) return;
    Animator::current().cancelTweensOf(*chip);
    chip->clear();
    spare_.set(chip);
}

void ChipsFactory::releaseChips(Chips& chips) {
    for (const Ref<Chip>& chip : std::exchange(chips, {}))
        releaseChip(chip);
}

} // namespace poker::game
