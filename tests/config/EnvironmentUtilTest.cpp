/*
 * Checks how the application's name and stage follow from three overridable readings and the
 * platform, and which screen size counts as an iPhone X. Both the installed instance and the
 * screen capabilities are global state, so each test sets them before it asks.
 */
#include "config/EnvironmentUtil.h"

#include <gtest/gtest.h>

#include "support/Platform.h"

namespace poker::config {
namespace {

// Replaces the three readings with fixed values, so a case can pretend to be any build.
struct Flavour : EnvironmentUtil {
    Flavour(bool production, bool test, int edition)
        : isProduction(production), isTest(test), edition(edition) {}
    bool readIsProductionEnvironment() const override { return isProduction; }
    bool readIsTestEnvironment() const override { return isTest; }
    int readGameVersionCode() const override { return edition; }
    bool isProduction;
    bool isTest;
    int edition;
};

TEST(EnvironmentUtil, NamesTheFlavour) {
    // The name depends on platform and edition together: edition 2 is called differently on the
    // two platforms. With neither flag set, the stage is "dev".
    const struct {
        Ref<EnvironmentUtil> flavour;
        const Platform::Runtime& runtime;
        const char* name;
        const char* stage;
    } cases[] = {
        {make<Flavour>(true, false, 2), Platform::IOS, "Ravelin", "production"},
        {make<Flavour>(false, true, 2), Platform::ANDROID, "ZO Poker 2", "test"},
        {make<Flavour>(false, false, 3), Platform::ANDROID, "Ravelin", "dev"},
        {make<Flavour>(false, false, 4), Platform::IOS, "Mirlo", "dev"},
    };
    for (const auto& [flavour, runtime, name, stage] : cases) {
        const Platform platform(runtime);
        EnvironmentUtil::setInstance(flavour);
        EXPECT_EQ(EnvironmentUtil::applicationName(), name);
        EXPECT_EQ(EnvironmentUtil::releaseStage(), stage);
    }
    // The instance outlives this test, so the last case's flavour is taken out again. The build
    // time is then read without one.
    EnvironmentUtil::setInstance(nullptr);
    EXPECT_EQ(EnvironmentUtil::buildTime().size(), 14);
}

TEST(EnvironmentUtil, AniPhoneXLiesOnItsSide) {
    const Platform phone(Platform::IOS);
    Capabilities::current().screenResolutionX = 1125;
    Capabilities::current().screenResolutionY = 2436;
    EXPECT_FALSE(EnvironmentUtil::isIPhoneX());
    // The same two numbers count only when the longer one is the width: 1125 by 2436 is refused,
    // 2436 by 1125 accepted.
    std::swap(Capabilities::current().screenResolutionX, Capabilities::current().screenResolutionY);
    EXPECT_TRUE(EnvironmentUtil::isIPhoneX());
}

} // namespace
} // namespace poker::config
