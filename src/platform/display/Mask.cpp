#include "display/Mask.h"

#include "display/Texture.h"

namespace poker {

Mask::Mask(Rectangle area, Ref<Texture> texture) : area_(area), texture_(std::move(texture)) {}
Mask::~Mask() = default;

} // namespace poker
