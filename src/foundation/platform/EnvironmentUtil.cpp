#include "foundation/platform/EnvironmentUtil.h"

#include <string_view>

#include "Flavour.h"
#include "foundation/platform/SystemUtil.h"
#include "runtime/Capabilities.h"

namespace poker::foundation {

namespace {
Ref<EnvironmentUtil> theInstance;
} // namespace

const Ref<EnvironmentUtil>& EnvironmentUtil::instance() {
    if (!theInstance) theInstance = make<EnvironmentUtil>();
    return theInstance;
}
void EnvironmentUtil::setInstance(Ref<EnvironmentUtil> instance) {
    theInstance = std::move(instance);
}

std::string EnvironmentUtil::releaseStage() {
    return isProductionEnvironment() ? "production" : isTestEnvironment() ? "test" : "dev";
}

std::string EnvironmentUtil::applicationName() {
    switch (gameVersionCode()) {
        case 2: return SystemUtil::isIOS() ? "Ravelin" : "ZO Poker 2";
        case 3: return "Ravelin";
        default: return "Mirlo";
    }
}

std::string EnvironmentUtil::buildTime() {
    return flavour::BUILD_TIME;
}

std::string EnvironmentUtil::errorTrackerDSN() {
    return flavour::ERROR_TRACKER_DSN;
}

bool EnvironmentUtil::isIPhoneX() {
    const Capabilities& device = Capabilities::current();
    return SystemUtil::isIOS() && device.screenResolutionX == 2436 && device.screenResolutionY == 1125;
}

bool EnvironmentUtil::readIsProductionEnvironment() const {
    return std::string_view(flavour::RELEASE_STAGE) == "production";
}
bool EnvironmentUtil::readIsTestEnvironment() const {
    return std::string_view(flavour::RELEASE_STAGE) == "test";
}
int EnvironmentUtil::readGameVersionCode() const {
    return flavour::GAME_VERSION_CODE;
}

} // namespace poker::foundation
