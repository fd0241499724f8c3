#pragma once

#include <string_view>

namespace poker::foundation {

class ApplicationProperties;

// The properties files that the build puts into the program.
struct Config {
    // What an edition adds in a release stage: edition 2's is the base of all.
    static std::string_view properties(std::string_view releaseStage, int edition);
    // Lays the settings of this flavour of the program over those that are there.
    static void addTo(ApplicationProperties& properties);
};

} // namespace poker::foundation
