#include "profile/AvatarProgress.h"

#include "display/Mask.h"
#include "kernel/Error.h"
#include "kit/ReplaceChild.h"

namespace poker::profile {

namespace {
std::uint32_t between(std::uint32_t start, std::uint32_t end, double share) {
    std::uint32_t color = 0;
    for (const int shift : {16, 8, 0}) {
        const double from = start >> shift & 0xFF;
        const double to = end >> shift & 0xFF;
        color |= static_cast<std::uint32_t>(std::lround(from + (to - from) * share)) << shift;
    }
    return color;
}
} // namespace

void AvatarProgress::setRatio(double ratio) {
    if (std::isnan(ratio)) throw Error("Ratio can'nt be NaN");
    setProperty(ratio_, std::clamp(ratio, 0.0, 1.0));
}

void AvatarProgress::setBackGroundSkin(const Ref<Image>& skin) {
    if (!skin) throw ArgumentError("backGroundSkin can'nt be null");
    setStyle(skin_, skin);
}

void AvatarProgress::draw() {
    saveMeasurements(0, 0);
    replaceChild(*this, ring_, *skin_, 0);
    if (!ring_) return;
    if (isInvalid(SIZE | STYLES)) {
        ring_->setWidth(width());
        ring_->setHeight(height());
    }
    // Before it starts all of it shows, also where the sweep begins and ends.
    const bool isSwept = *sweep_ && ratio_ > 0;
    if (isInvalid(SIZE | STYLES) || isSwept != static_cast<bool>(ring_->mask()))
        ring_->setMask(isSwept ? make<Mask>(ring_->localBounds(), *sweep_) : nullptr);
    if (ring_->mask()) ring_->mask()->setThreshold(ratio_);
    if (isInvalid(DATA)) ring_->setColor(between(*startColor_, *endColor_, ratio_));
}

} // namespace poker::profile
