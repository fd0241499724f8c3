#pragma once

#include "display/Texture.h"

namespace poker::gallery {

// A small look of its own: rounded, lit from above.
void dressTheKit(double scale);
Ref<Texture> roundedBox(double radius, double scale);
Ref<Texture> disc(double radius, double scale);
// Grows darker clockwise: a mask that wipes open.
Ref<Texture> sweep(double radius, double scale);

} // namespace poker::gallery
