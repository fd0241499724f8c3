#pragma once

#include "social/WallPost.h"

namespace poker::social {

// What a network can't do without; an Error names what is missing.
const Text& need(const Text& value, const char* name);
// The first picture.
std::string pictureOf(const WallPost& post);

} // namespace poker::social
