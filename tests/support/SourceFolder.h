#pragma once

#include <string>

namespace poker {

// For scripts and drawings, which the build doesn't take along.
std::string sourceFile(const std::string& name);

} // namespace poker
