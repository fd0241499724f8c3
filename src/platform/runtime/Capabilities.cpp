#include "runtime/Capabilities.h"

#include <sys/utsname.h>

#include <cstdlib>
#include <sstream>

#include "Flavour.h"

namespace poker {

namespace {

// "de_DE.UTF-8:en" as the environment names languages, to "de-DE", "en".
std::vector<std::string> preferredLanguages() {
    std::vector<std::string> languages;
    for (const char* name : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        std::istringstream list(value ? value : "");
        for (std::string language; std::getline(list, language, ':');) {
            language = language.substr(0, language.find_first_of(".@"));
            for (char& c : language) {
                if (c == '_') c = '-';
            }
            if (!language.empty() && language != "C" && language != "POSIX") languages.push_back(language);
        }
        if (!languages.empty()) break;
    }
    if (languages.empty()) languages.push_back("en");
    return languages;
}

Capabilities ofThisMachine() {
    Capabilities capabilities;
    utsname system{};
    if (uname(&system) == 0) capabilities.os = std::string(system.sysname) + " " + system.release;
#ifndef NDEBUG
    capabilities.isDebugger = true;
#endif
    capabilities.languages = preferredLanguages();
    capabilities.language = capabilities.languages.front().substr(0, 2);
    capabilities.applicationID = foundation::flavour::APPLICATION_ID;
    capabilities.applicationVersion = foundation::flavour::APPLICATION_VERSION;
    return capabilities;
}

} // namespace

Capabilities& Capabilities::current() {
    static Capabilities capabilities = ofThisMachine();
    return capabilities;
}

} // namespace poker
