#include <gtest/gtest.h>

#include <random>

#include "bonus/BonusEvent.h"
#include "bonus/BonusService.h"
#include "bonus/MiniGamesService.h"
#include "bonus/automate/AutomateView.h"
#include "bonus/popups/PopupBonusView.h"
#include "bonus/wheel/WheelOfFortuneView.h"
#include "connection/providers/PokerUserProvider.h"
#include "operations/Operations.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "support/TestFlowWindows.h"

using namespace poker;
using bonus::BonusEvent;
using player::CurrencyType;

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
    server::extendVIP(*session.server, account, 1);
    account.freeLaunches = 1;
    const double chips = account.chips();
    const double coins = account.balances[3];
    session.server->world.nextCombination = {4, 4, 4};
    play(BonusEvent::LAUNCH_AUTOMATE, bonus::AutomateLaunch{1000, 0, false});
    EXPECT_EQ(combination.winPrize, 5000);
    EXPECT_EQ(account.chips(), chips + 4000);
    session.server->world.nextCombination = {1, 1, 2};
    play(BonusEvent::LAUNCH_AUTOMATE, bonus::AutomateLaunch{1000, 0, true});
    EXPECT_EQ(account.chips(), chips + 4000) << "it was free, and lost";
    play(BonusEvent::LAUNCH_AUTOMATE, bonus::AutomateLaunch{1000, 0, true});
    EXPECT_EQ(account.freeLaunches, 0) << "there was one";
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
        EXPECT_EQ(account.chips(), chips + 59500);
    }

    int news = 0;
    session.get<connection::PokerUserProvider>()
        ->VIPModelUpdateListener()
        .addResultHandler<Json>(unowned([&] { ++news; }))
        .execute();
    const double vipEnd = account.vipEnd;
    session.server->world.nextSector = 15;
    play(BonusEvent::ON_WHEEL_SPIN, bonus::WheelSpin{"PAY"});
    EXPECT_EQ(account.vipEnd, vipEnd + 86'400'000);
    session.settle();
    EXPECT_EQ(news, 0) << "the wheel still turns";
    session.advance(3000);
    EXPECT_TRUE(session.loop.waitFor([&] { return news == 1; }));
}

// Both games in their window, and a server that answers as it likes.
struct PlayedMiniGames : TestFlowWindows {
    void SetUp() override {
        TestFlowWindows::SetUp();
        user = session.get<player::UserApplicationModel>();
        // Balances come before the answer, or after it.
        session.server->tables->toPlayer = unowned(
            [this](const server::Player& player, const std::string& provider, int key, const Json& body) {
                if (&player == me.get()) pushes.emplace_back(provider, key, body);
            });
        session.server->asked.add(unowned([this](const std::string& method) {
            if (method == LAUNCH || method == SPIN) answerSomehow(method);
        }));
        server::pay(*session.server, *me, CurrencyType::CHIPS, 1e7);
        server::pay(*session.server, *me, CurrencyType::COINS, 1e4);
    }
    bool chance(unsigned percent) { return random() % 100 < percent; }

    void answerSomehow(const std::string& method) {
        server::Script script{.method = method};
        if (chance(10)) {
            script.isFailed = true;
        } else if (chance(10)) {
            script.isDropped = true;
        } else if (chance(10)) {
            script.body = Json::object();
        } else if (chance(20)) {
            script.isLost = true; // yet paid
            if (chance(50)) script.body = chance(50) ? Json("what?") : Json::object();
        } else if (chance(20)) {
            script.delay = static_cast<double>(random() % 9000);
        }
        if (method == LAUNCH || !script.isFailed) ++finalAnswers; // a refused spin is asked for again
        session.server->play(script);
    }
    void tellBalances() {
        for (const auto& [provider, key, body] : std::exchange(pushes, {}))
            session.server->push(*me, provider, key, body);
    }
    void pass(double milliseconds) {
        constexpr double STEP = 500;
        for (double passed = 0; passed < milliseconds; passed += STEP) {
            if (chance(60)) tellBalances();
            TestFlowWindows::pass(STEP, STEP);
            int rounds = 2; // of what comes through the broker
            soon([&] { return --rounds < 0; });
        }
    }
    template <class Page>
    void press(Button* (*button)(Page&)) {
        for (const auto& page : all<Page>()) {
            if (!button(*page)->isEnabled()) continue;
            button(*page)->raise(ControlEvent::TRIGGERED);
            ++presses;
        }
    }
    bool hasTheServersBalances() {
        const auto agree = [this](int currency) {
            return user->getCurrencyAmountById(currency) == me->balances[currency];
        };
        return agree(CurrencyType::CHIPS) && agree(CurrencyType::COINS) &&
               user->currencies().isUpdateEnabled();
    }

    static constexpr const char* LAUNCH = "getCombination";
    static constexpr const char* SPIN = "wheelSpin";
    std::mt19937 random{7};
    Ref<player::UserApplicationModel> user;
    std::vector<std::tuple<std::string, int, Json>> pushes; // that wait
    int presses = 0;
    int finalAnswers = 0;
};

// POKER_GAMES=3000 plays so many.
TEST_F(PlayedMiniGames, takeOneBetAPressWhateverBecomesOfTheAnswer) {
    const char* wanted = std::getenv("POKER_GAMES");
    const int games = wanted ? std::atoi(wanted) : 40;
    const auto window = session.get<popup::Window<popup::BonusGamesOpening>>();
    for (int visit = 1; presses < games; ++visit) {
        if (!popups->isPopupShowing<bonus::PopupBonusView>() || chance(20))
            window->open({.openPage = chance(50) ? bonus::WheelOfFortuneView::CAPTION : ""});
        press<bonus::AutomateView>([](auto& page) { return &page.launchButton(); });
        press<bonus::WheelOfFortuneView>([](auto& page) { return &page.spinButton(); });
        pass(static_cast<double>(random() % 8000));
        if (chance(20)) popups->closeAll(chance(50));
        if (chance(2)) {
            ASSERT_TRUE(reconnect());
        }
        if (visit % 20 != 0) continue;
        pass(15'000);
        tellBalances();
        ASSERT_TRUE(soon([&] { return hasTheServersBalances(); }))
            << "after " << presses << " games: " << user->getCurrencyAmountById(CurrencyType::CHIPS)
            << " chips for " << me->chips() << ", " << user->getCurrencyAmountById(CurrencyType::COINS)
            << " coins for " << me->balances[CurrencyType::COINS];
        EXPECT_LE(finalAnswers, presses);
    }
    EXPECT_TRUE(session.loop.uncaught.empty()) << session.loop.uncaught.front();
}

} // namespace
