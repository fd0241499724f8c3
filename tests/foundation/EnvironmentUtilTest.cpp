/*
 * Checks what the program reports about its build and its device, under chosen editions, stages
 * and platforms. Platform and Flavour are set up before the questions are asked, and the screen
 * size is changed directly in the global Capabilities.
 */
#include "foundation/platform/EnvironmentUtil.h"

#include <gtest/gtest.h>

#include "support/Flavour.h"
#include "support/Platform.h"

namespace poker::foundation {
namespace {

TEST(EnvironmentUtil, NamesTheFlavour) {
    const struct {
        int edition;
        const char* stage;
        const Platform::Runtime& runtime;
        const char* name;
    } cases[] = {
        {2, "production", Platform::IOS, "Ravelin"},
        {2, "test", Platform::ANDROID, "ZO Poker 2"},
        {3, "dev", Platform::ANDROID, "Ravelin"},
        {4, "dev", Platform::IOS, "Mirlo"},
    };
    // Edition 2 appears with two different names, so the edition alone does not decide the name.
    for (const auto& [edition, stage, runtime, name] : cases) {
        const Platform platform(runtime);
        const Flavour flavour(edition, stage);
        EXPECT_EQ(EnvironmentUtil::applicationName(), name);
        EXPECT_EQ(EnvironmentUtil::releaseStage(), stage);
    }
    EXPECT_EQ(EnvironmentUtil::buildTime().size(), 14);
}

TEST(EnvironmentUtil, AniPhoneXLiesOnItsSide) {
    const Platform phone(Platform::IOS);
    Capabilities::current().screenResolutionX = 1125;
    Capabilities::current().screenResolutionY = 2436;
    EXPECT_FALSE(EnvironmentUtil::isIPhoneX());
    // Width and height are compared in order: 1125 by 2436 is refused, and the same screen turned
    // to 2436 by 1125 is accepted.
    std::swap(Capabilities::current().screenResolutionX, Capabilities::current().screenResolutionY);
    EXPECT_TRUE(EnvironmentUtil::isIPhoneX());
}

} // namespace
} // namespace poker::foundation
