#include <gtest/gtest.h>

#include "bonus/BonusService.h"
#include "support/TestSession.h"

using namespace poker;

namespace {

TEST(ServerBonuses, arePaidWhenTheyAreDueAndRemembered) {
    TestSession session;
    session.signIn();
    server::Player& account = *session.server->world.playerByGlobalId(session.account->id);
    const double before = account.chips();
    const auto bonuses = session.get<bonus::BonusService>();
    const auto configured = [&] {
        session.commands().run<bonus::InitBonusesCommand>();
        const auto hourly = bonuses->getBonusByType(bonus::BonusType::HOUR_BONUS);
        bool isKnown = false;
        hourly->getConfig().then(unowned([&] { isKnown = true; }));
        EXPECT_TRUE(session.loop.waitFor([&] { return isKnown; }));
        return hourly;
    };
    const auto collect = [&](bonus::BonusModel& hourly) {
        const int asked = session.server->requests["collectBonus"];
        bool isCollected = false;
        const auto listening =
            hourly.listen(bonus::BonusEvent::ON_BONUS_COLLECTED, unowned([&] { isCollected = true; }));
        hourly.collectBonus();
        EXPECT_TRUE(session.loop.waitFor([&] { return isCollected; }));
        EXPECT_EQ(session.server->requests["collectBonus"], asked + 1);
        listening->remove();
    };
    const auto first = configured();
    EXPECT_TRUE(first->isBonusAvailable());
    collect(*first);
    EXPECT_EQ(account.chips(), before + 500);
    EXPECT_FALSE(first->isBonusAvailable());
    EXPECT_FALSE(configured()->isBonusAvailable()) << "the server remembers it";
    collect(*configured());
    EXPECT_EQ(account.chips(), before + 500) << "it wasn't due";
    account.collectedBonuses["HOUR"] -= 3600'000;
    collect(*configured());
    EXPECT_EQ(account.chips(), before + 1000);
}

} // namespace
