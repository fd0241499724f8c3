#pragma once

#include "social/WallPost.h"

namespace poker::social {

// What a network can't do without; an Error names what is missing.
const Text& need(const Text& value, const char* name);
// The first picture.
std::string pictureOf(const WallPost& post);

// What the page around the game has passed in; none when it hasn't. It may be a key: not for logs.
Text pageParameter(const std::string& name);

} // namespace poker::social
