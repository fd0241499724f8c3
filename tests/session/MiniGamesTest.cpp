#include <gtest/gtest.h>

#include "bonus/BonusService.h"
#include "bonus/MiniGamesService.h"
#include "foundation/events/BonusEvent.h"
#include "support/TestSession.h"

using namespace poker;
using foundation::BonusEvent;

namespace {

TEST(ServerMiniGames, drawChargeAndPayOnce) {
    TestSession session;
    session.signIn();
    server::Player& account = *session.server->world.playerByGlobalId(session.account->id);
    session.commands().run<bonus::InitBonusesCommand>();
    int ends = 0;
    bonus::AutomateContract combination;
    bonus::WheelSpinContract spin;
    session.bus().listen(BonusEvent::LAUNCH_AUTOMATE_RESULT,
                         unowned([&](const bonus::AutomateContract& drawn) {
                             combination = drawn;
                             ++ends;
                         }));
    session.bus().listen(BonusEvent::ON_WHEEL_SPIN_RESULT,
                         unowned([&](const bonus::WheelSpinContract& drawn) {
                             spin = drawn;
                             ++ends;
                         }));
    session.bus().listen(BonusEvent::LAUNCH_AUTOMATE_ERROR, unowned([&] { ++ends; }));
    session.bus().listen(BonusEvent::ON_WHEEL_SPIN_ERROR, unowned([&] { ++ends; }));
    const auto play = [&](const auto& name, const auto& game) {
        const int before = ends;
        session.bus().raise(name, game);
        EXPECT_TRUE(session.loop.waitFor([&] { return ends > before; }));
    };
    const double chips = account.chips();
    const double coins = account.balances[3];
    session.server->world.nextCombination = {4, 4, 4};
    play(BonusEvent::LAUNCH_AUTOMATE, bonus::AutomateLaunch{1000, 0, false});
    EXPECT_EQ(combination.winPrize, 5000);
    EXPECT_EQ(account.chips(), chips + 4000);
    session.server->world.nextCombination = {1, 1, 2};
    play(BonusEvent::LAUNCH_AUTOMATE, bonus::AutomateLaunch{1000, 0, true});
    EXPECT_EQ(account.chips(), chips + 4000) << "it was free, and lost";
    play(BonusEvent::LAUNCH_AUTOMATE, bonus::AutomateLaunch{1000000, 0, false});
    EXPECT_EQ(account.chips(), chips + 4000) << "nobody bets what he doesn't have";

    session.server->world.nextSector = 12;
    play(BonusEvent::ON_WHEEL_SPIN, bonus::WheelSpin{"PAY"});
    EXPECT_EQ(spin.sectorId, 12);
    EXPECT_EQ(account.balances[3], coins - 1);
    EXPECT_EQ(account.chips(), chips + 54000);

    session.server->world.nextSector = 0;
    for (int i = 0; i < 2; ++i) { // as after a lost answer
        play(BonusEvent::ON_WHEEL_SPIN, bonus::WheelSpin{"FREE"});
        EXPECT_EQ(spin.sectorId, 0);
        EXPECT_EQ(account.chips(), chips + 54500);
    }
}

} // namespace
