#include "foundation/properties/Config.h"

#include <string>

#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/properties/ApplicationProperties.h"

namespace poker::foundation {

std::string_view propertiesFile(std::string_view name); // written by the build

std::string_view Config::properties(std::string_view releaseStage, int edition) {
    const std::string stage(releaseStage == "production" ? "prod" : releaseStage);
    return propertiesFile(stage + "Config_v" + std::to_string(edition) + ".properties");
}

void Config::addTo(ApplicationProperties& properties) {
    const std::string stage = EnvironmentUtil::releaseStage();
    properties.setConfigs(Config::properties(stage, 2));
    if (!EnvironmentUtil::isPoker2())
        properties.setConfigs(Config::properties(stage, EnvironmentUtil::gameVersionCode()));
}

} // namespace poker::foundation
