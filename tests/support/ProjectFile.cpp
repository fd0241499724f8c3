#include "support/ProjectFile.h"

namespace poker {

std::string projectFile(const std::string& name) {
    return POKER_SOURCE_FOLDER "/" + name;
}

} // namespace poker
