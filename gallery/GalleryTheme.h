#pragma once

#include "theme/Look.h"

namespace poker::gallery {

// As the program does, with the main pictures at the texture scale 1, 2 or 3.
const theme::Look& dressTheControls(int scale);

Ref<Texture> roundedBox(double radius, double scale);
Ref<Texture> disc(double radius, double scale);
// Grows darker clockwise: a mask that wipes open.
Ref<Texture> sweep(double radius, double scale);

} // namespace poker::gallery
