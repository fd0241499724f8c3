#pragma once

#include <string>

namespace poker::foundation {

// The identity of the installed application. Outside the application runtime each of these throws an
// EnvironmentError.
struct Application {
    static std::string applicationID();
    // Its package name in the device's store.
    static std::string applicationIDWithRuntimePrefix();
    static std::string versionNumber();
    // One number that grows with the version: 1.12.3 gives 1012003.
    static int versionCode();
};

} // namespace poker::foundation
