#include "foundation/properties/Config.h"

#include <string>

namespace poker::foundation {

std::string_view propertiesFile(std::string_view name); // written by the build

std::string_view Config::properties(std::string_view releaseStage, int edition) {
    const std::string stage(releaseStage == "production" ? "prod" : releaseStage);
    return propertiesFile(stage + "Config_v" + std::to_string(edition) + ".properties");
}

} // namespace poker::foundation
