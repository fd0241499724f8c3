#pragma once

#include <string>

namespace poker::foundation {

// Capital letters as the player's language has them.
class Capitals {
public:
    static void setLocaleID(const std::string& locale);
    static std::string of(const std::string& text);
};

} // namespace poker::foundation
