#include "support/SourceFolder.h"

namespace poker {

std::string sourceFile(const std::string& name) {
    return POKER_SOURCE_FOLDER "/" + name;
}

} // namespace poker
