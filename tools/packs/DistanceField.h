#pragma once

#include "display/VectorDrawing.h"

namespace poker {

// How far each pixel is from the edge of what is drawn: half opaque on the edge, more inside. From that the
// painter finds a sharp edge at any size.
Bitmap makeDistanceField(const VectorDrawing& drawing, int width, int height);

} // namespace poker
