#pragma once

#include <string_view>
#include <vector>

namespace poker::server {

// What computer players say in one language.
struct SmallTalk {
    std::vector<const char*> greetings; // to players who write to them for the first time
    std::vector<const char*> answers;
    std::vector<const char*> remarks; // unasked, to the whole table
};
// "de", "de_DE"; English for all others.
const SmallTalk& smallTalk(std::string_view locale);

} // namespace poker::server
