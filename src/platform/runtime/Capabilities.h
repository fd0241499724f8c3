#pragma once

#include <string>
#include <vector>

namespace poker {

// What the runtime reports of itself and the device. Replace current() to imitate another platform.
struct Capabilities {
    std::string version = "LNX 1,0,0,0"; // starts with the platform's code: WIN, MAC, LNX, AND or IOS
    std::string os = "Linux";
    std::string playerType = "Desktop"; // "PlugIn" or "ActiveX" inside a web page
    bool hasNativeApplication = true;   // absent in a browser and in the stand-alone player
    bool isDebugger = false;
    std::string language = "en";
    std::vector<std::string> languages; // the user's, best first
    int screenResolutionX = 0;
    int screenResolutionY = 0;
    double screenDPI = 96;
    std::string applicationID; // one for each edition
    std::string applicationVersion;

    static Capabilities& current();
};

} // namespace poker
