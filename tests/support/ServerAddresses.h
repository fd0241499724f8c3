#pragma once

#include <sstream>

#include "foundation/properties/ApplicationProperties.h"
#include "foundation/properties/Config.h"

namespace poker {

// All addresses that the settings have on the server of this machine lead to this port of it.
inline void useServerAt(foundation::ApplicationProperties& properties, int port) {
    const std::string usual = ":8674/";
    std::istringstream settings{std::string(foundation::Config::properties("dev", 2))};
    std::string addresses;
    for (std::string line; std::getline(settings, line);) {
        const std::size_t place = line.find(usual);
        if (place != std::string::npos)
            addresses += line.replace(place, usual.size(), ":" + std::to_string(port) + "/") + "\n";
    }
    properties.setConfigs(addresses);
}

} // namespace poker
