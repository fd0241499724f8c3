#pragma once

#include "social/WallPost.h"

namespace poker::foundation {
class ApplicationProperties;
}

namespace poker::social {

// What a network can't do without; an Error names what is missing.
const Text& need(const Text& value, const char* name);
// By which a network knows the game: none where it isn't registered, for which settings have none or 0.
Text registeredId(const foundation::ApplicationProperties& settings, const char* key);
// The first picture.
std::string pictureOf(const WallPost& post);

} // namespace poker::social
