#pragma once

#include <string>

namespace poker {

// Where a file of the project lies, for tests that read it: projectFile("assets/pictures").
std::string projectFile(const std::string& name);

} // namespace poker
