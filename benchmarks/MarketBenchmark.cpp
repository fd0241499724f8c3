/*
 * Measures the market from two sides: the opening of its window with a mock store and canned
 * answers, and its start and purchases with a played store and a server over a real broker. Each
 * of the latter has a partner that asks only the server's questions, so the difference between the
 * two is the program's own share. Shop holds what those four need and turns a failed promise or a
 * missing answer into an error of the benchmark.
 */
#include <benchmark/benchmark.h>

#include "AllocationCount.h"
#include "OpenWindows.h"
#include "Rounds.h"
#include "connection/providers/BillingProvider.h"
#include "market/MarketService.h"
#include "market/billing/BillingFactory.h"
#include "market/billing/MockBillingManager.h"
#include "market/window/MarketRows.h"
#include "market/window/PopupMarketView.h"
#include "social/SocialService.h"
#include "support/Platform.h"
#include "support/PlayedStores.h"
#include "support/TestSession.h"

namespace poker {
namespace {

using namespace market;

// Six goods, the number of item renderers that openMarket waits for; the two must change together.
constexpr const char* GOODS =
    R"({"goods":[{"id":1,"offerId":"chips1","amount":20000,"price":0.99},
                 {"id":2,"offerId":"chips2","amount":75000,"price":2.99},
                 {"id":3,"offerId":"chips3","amount":150000,"price":4.99},
                 {"id":4,"offerId":"chips4","amount":400000,"price":9.99},
                 {"id":5,"offerId":"chips5","amount":1000000,"price":19.99},
                 {"id":6,"offerId":"chips6","amount":3000000,"price":49.99}]})";

// From the tap to the whole chips page, the market being loaded, again and again.
void openMarket(benchmark::State& state) {
    OpenWindows screen;
    const auto mock = make<MockBillingManager>();
    // Mapped before the MarketService is first asked for, so that the service is built with the
    // mock.
    screen.test.injector().map<IInAppBillingManager>().toValue(mock);
    screen.test.get<social::SocialService>()->auth("LOCAL");
    screen.test.get<MarketService>()->initMarket();
    // The answers are handed out in the order of the questions: first the six goods, then an empty
    // list.
    for (const char* goods : {GOODS, R"({"goods":[]})"}) {
        screen.test.advance(1000);
        screen.test.billing.answer(goods);
    }
    screen.test.advance(2000);
    const auto window = screen.test.get<popup::Window<popup::MarketOpening>>();
    // The order matters: time moves first, then the animations, then the layout of what they
    // changed, and only then does the painter collect the result.
    const auto frame = [&] {
        screen.test.advance(16);
        screen.animator.advance();
        ValidationQueue::get().validateAll();
        screen.painter.collect(*screen.stage);
    };
    int frames = 0;
    int openings = 0;
    std::size_t before = 0;
    for (auto _ : state) {
        // Ten openings pass before the memory is noted, so that what is loaded once doesn't count
        // as growth. With ten or fewer, before stays 0 and the counter shows all memory in use.
        if (openings++ == 10) before = bytesInUse();
        window->open({.openPage = "chips.caption"});
        do {
            frame();
            ++frames;
        } while (seen<BaseMarketItemRenderer>(*screen.stage).size() < 6);
        // Closing isn't timed, but it has to be finished by a frame, or the next opening would
        // still find the old items on the stage.
        state.PauseTiming();
        screen.popups->closeAll(true);
        frame();
        state.ResumeTiming();
    }
    // The average number of frames from the call of open() until all six items are seen.
    state.counters["frames"] = static_cast<double>(frames) / openings;
    state.counters["bytes more"] = static_cast<double>(bytesInUse()) - static_cast<double>(before);
}
BENCHMARK(openMarket)->Iterations(rounds(500))->Unit(benchmark::kMillisecond);

// The program keeps its device's store as long as it runs: benchmarks before this one had another device.
struct AnotherDevice {
    // As a base of Shop this runs before any member of Shop is made, and the destructor after all
    // of them are gone.
    AnotherDevice() { BillingFactory::restart(); }
    ~AnotherDevice() { BillingFactory::restart(); }
};

// On a phone whose store answers at once, with a server over a real broker.
struct Shop : AnotherDevice {
    Shop() {
        session.signIn();
        server = session.get<connection::BillingProvider>();
        session.get<social::SocialService>()->auth("LOCAL");
        store->products = {{"chips1", 1, "EUR"}};
    }
    // The instance is shared by the whole process, so the played store is replaced before the next
    // benchmark runs.
    ~Shop() { PlayMarketExtension::instance() = make<PlayMarketExtension>(); }
    template <class T>
    void finish(benchmark::State& state, const Promise<T>& promise) {
        // The text stays "open" until the promise settles, then becomes "done" or tells the
        // failure. If the wait gives up first, "open" itself is reported as the error.
        const auto outcome = Outcome::of(promise);
        session.loop.waitFor([&] { return outcome->text != "open"; });
        if (outcome->text != "done") state.SkipWithError(outcome->text.c_str());
    }
    void ask(benchmark::State& state, connection::RequestBuilder request) {
        bool isAnswered = false;
        request.addResultHandler<Json>(unowned([&] { isAnswered = true; })).execute();
        if (!session.loop.waitFor([&] { return isAnswered; })) state.SkipWithError("no answer");
    }

    // Members are made in this order: the platform and the played store must be in place before
    // the session and the market service that are to find them.
    const Platform phone{Platform::ANDROID};
    Ref<PlayedPlayMarket> store = PlayedPlayMarket::install();
    TestSession session;
    Ref<MarketService> market = session.get<MarketService>();
    Ref<connection::BillingProvider> server;
};

void startMarket(benchmark::State& state) {
    Shop shop;
    for (auto _ : state) {
        shop.finish(state, shop.market->initMarket());
        // Belongs to the measured time; it lets the next iteration start the market anew.
        shop.market->dispose();
    }
}
BENCHMARK(startMarket)->Unit(benchmark::kMillisecond)->UseRealTime();

void theAnswersOfItsStartAlone(benchmark::State& state) {
    Shop shop;
    for (auto _ : state) {
        shop.ask(state, shop.server->getProductsConfig("GUEST"));
        shop.ask(state, shop.server->getSaleProductsConfig("GUEST"));
    }
}
BENCHMARK(theAnswersOfItsStartAlone)->Unit(benchmark::kMillisecond)->UseRealTime();

void purchase(benchmark::State& state) {
    Shop shop;
    shop.finish(state, shop.market->initMarket());
    // Looked up after the start has finished, since the products come with it.
    const auto chips = shop.market->getProductByOfferId("chips1");
    for (auto _ : state)
        shop.finish(state, shop.market->purchase(chips));
}
BENCHMARK(purchase)->Unit(benchmark::kMillisecond)->UseRealTime();

void theAnswersOfAPurchaseAlone(benchmark::State& state) {
    Shop shop;
    int payments = 0;
    for (auto _ : state) {
        // The counter gives each round a payment of its own: "payment 1", then "payment 2" and so
        // on.
        shop.ask(state, shop.server->verifyGooglePayment("the program", "chips1",
                                                         "payment " + std::to_string(++payments), "order"));
    }
}
BENCHMARK(theAnswersOfAPurchaseAlone)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
} // namespace poker
