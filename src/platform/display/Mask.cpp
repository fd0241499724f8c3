#include "display/Mask.h"

#include "display/DisplayObject.h"
#include "display/Texture.h"

namespace poker {

Mask::Mask(Rectangle area, Ref<Texture> texture) : area_(area), texture_(std::move(texture)) {}
Mask::~Mask() = default;

void Mask::changed() const {
    if (const DisplayObject* masked = masked_.get()) masked->changed();
}

void Mask::setThreshold(double threshold) {
    if (threshold_ == threshold) return;
    threshold_ = threshold;
    changed();
}

} // namespace poker
