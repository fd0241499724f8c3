/*
 * Checks how events, commands, guards, mediators and shared loads are tied together. An event
 * raised on the bus asks the guards of its mapping, then starts a command that gets the event's
 * data injected. Views get mediators by their type, and LoadOnce lets several callers wait for one
 * load. The wiring creates commands, guards and mediators itself, so these report through static
 * or global variables, which a test must reset before it counts on them.
 */
#include <gmock/gmock.h>

#include "foundation/commands/ExecuteLimitCommand.h"
#include "foundation/errors/Errors.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/models/LoadOnce.h"
#include "game/PlayerActionService.h"
#include "game/PlayerEvent.h"
#include "game/flow/SeatEvents.h"
#include "support/TestContext.h"
#include "table/GameEvent.h"

namespace poker::foundation {
namespace {

using testing::ElementsAre;

// A guard gets the data of the event in question, just as the command does, and is asked before
// the command starts.
struct HighSeatGuard : Object {
    InjectData<table::GameEvent::ON_TAKE_PLACE> place;
    bool approve() { return place->placeIndex > 4; }
};

// Each try fails on purpose after 100 milliseconds. Only the limit set in execute ends the series,
// and the base class calls executeInternal once for each try.
struct TakePlaceCommand : ExecuteLimitCommand {
    // Static because the test never holds the command, and for the same reason cleared at the
    // test's start.
    static inline std::vector<int> tries;
    InjectData<table::GameEvent::ON_TAKE_PLACE> place;
    Inject<ILogger> logger;

    void execute() override { setLimit(3); }
    void executeInternal() override {
        tries.push_back(place->placeIndex);
        logger->debug("try {0}", tries.size());
        Loop::current().after(100, bind(this, [this] { dispatchFailWithErrorCode(7); }));
    }
};

TEST(Wiring, ACommandRunsWithItsEventGuardsAndTriesUntilItsLimit) {
    TestContext test;
    TakePlaceCommand::tries.clear();
    test.events()
        .map(table::GameEvent::ON_TAKE_PLACE)
        .toCommand<TakePlaceCommand>()
        .withGuards<HighSeatGuard>()
        .once();

    // Place 2 isn't above 4, so the guard refuses. That must not use up the mapping, although it
    // is meant for one run only.
    test.bus().raise(table::GameEvent::ON_TAKE_PLACE, {.placeIndex = 2});
    EXPECT_TRUE(test.bus().hasListener(table::GameEvent::ON_TAKE_PLACE))
        << "a refusal keeps a once-only mapping";
    test.bus().raise(table::GameEvent::ON_TAKE_PLACE, {.placeIndex = 5});
    // The mapping is gone as soon as the command has started, not only after its last try.
    EXPECT_FALSE(test.bus().hasListener(table::GameEvent::ON_TAKE_PLACE));
    test.advance(1000);
    // All three tries see the same place, so the event's data outlasts the raise itself.
    EXPECT_THAT(TakePlaceCommand::tries, ElementsAre(5, 5, 5));
    EXPECT_THAT(test.log(),
                ElementsAre("32 [TakePlaceCommand] try {0} | 1", "32 [TakePlaceCommand] try {0} | 2",
                            "32 [TakePlaceCommand] try {0} | 3"));
}

// Always approves and only counts how often it was asked.
struct CountedGuard : Object {
    static inline int asked = 0;
    bool approve() { return ++asked > 0; }
};
// Never ends by itself, so the test decides when and how. The weak pointer lets the test reach the
// command without keeping it alive.
struct WaitingCommand : AsyncCommand {
    static inline Weak<WaitingCommand> latest;
    void execute() override { latest = Weak<WaitingCommand>(this); }
};

TEST(Wiring, ACommandThatRunsOneAtATimeHoldsOffAllItsEventsUntilItsEnd) {
    TestContext test;
    const auto take = [&] { test.bus().raise(table::GameEvent::ON_TAKE_PLACE, {.placeIndex = 2}); };
    const auto restore = [&] {
        test.bus().raise(table::GameEvent::ON_RESTORE_RESERVED_PLACE, {.placeIndex = 2});
    };
    // Both events lead to the same command class, so a run started by one must hold off the other
    // as well.
    for (const auto* name : {&table::GameEvent::ON_TAKE_PLACE, &table::GameEvent::ON_RESTORE_RESERVED_PLACE})
        test.events().map(*name).toCommand<WaitingCommand>().oneAtATime().withGuards<CountedGuard>();
    CountedGuard::asked = 0;
    int runs = 0;
    // Success, failure and cancelling must each free the way for the next run.
    for (const auto end : std::initializer_list<void (*)(WaitingCommand&)>{
             [](auto& command) { command.dispatchComplete(true); },
             [](auto& command) { command.dispatchComplete(false); },
             [](auto& command) { command.cancel(); }}) {
        // The rounds alternate which event starts the command: take, restore, take.
        runs % 2 ? restore() : take();
        const auto command = WaitingCommand::latest.lock();
        ASSERT_TRUE(command);
        take();
        restore();
        // Three raises were made in this round, but only the first may reach the guard. The count
        // therefore grows by one with each run.
        EXPECT_EQ(CountedGuard::asked, ++runs) << "nor is a guard asked";
        EXPECT_EQ(WaitingCommand::latest.lock(), command);
        end(*command);
    }
}

// Its answer is never settled, so whoever waits for it waits for good.
struct SilentService : Object {
    Ref<Deferred<>> answer = make<Deferred<>>();
};
struct PatientCommand : AsyncCommand {
    Inject<SilentService> service;
    void execute() override {
        service->answer->promise().then(bind(this, [this] { dispatchComplete(true); }));
    }
};

// The command holds the service, and the service's answer holds a callback bound to the command.
// If that callback owned the command, the three would keep each other alive. The weak pointer,
// looked at after the context is gone, shows that they don't.
TEST(Wiring, ACommandThatStillWaitsEndsWithTheProgram) {
    Weak<SilentService> service;
    {
        TestContext test;
        test.injector().map<SilentService>().toSingleton();
        test.commands().run<PatientCommand>();
        service = Weak<SilentService>(test.injector().get<SilentService>().get());
    }
    EXPECT_FALSE(service.get());
}

// The first listener raises again before the second has heard the outer event, so the second hears
// 2 and then 1. If both raises shared one pooled object, the inner data would overwrite the outer.
TEST(Wiring, APooledRaiseInsideAListenerLeavesTheOuterEventAlone) {
    TestContext test;
    std::vector<double> heard;
    test.bus().listen(game::PlayerEvent::PLAYER_DO_ACTION, unowned([&](const game::PlayerDecision& decision) {
                          if (decision.amount == 1)
                              test.dispatcher->dispatchEventClassWith(game::PlayerEvent::PLAYER_DO_ACTION,
                                                                      {2});
                      }));
    Ref<game::PlayerEvent> last;
    test.bus().listen(game::PlayerEvent::PLAYER_DO_ACTION,
                      unowned([&](const game::PlayerDecision& decision, game::PlayerEvent& event) {
                          heard.push_back(decision.amount);
                          last = Ref<game::PlayerEvent>(&event);
                      }));
    test.dispatcher->dispatchEventClassWith(game::PlayerEvent::PLAYER_DO_ACTION, {1});
    EXPECT_THAT(heard, ElementsAre(2, 1));
    // The listener kept the event itself, but its data is taken away when the raise is over.
    // Whoever needs the data later must copy it in the listener.
    EXPECT_TRUE(last->data.isNone());
}

// The listener drops the test's only reference in the middle of the raise, so the raise itself has
// to keep the dispatcher alive until it returns.
TEST(Wiring, AListenerMayDropTheDispatcherOfAPooledRaise) {
    auto dispatcher = make<ExtendedEventDispatcher>();
    dispatcher->listen(game::PlayerEvent::PLAYER_DO_ACTION, unowned([&] { dispatcher = nullptr; }));
    dispatcher->dispatchEventClassWith(game::PlayerEvent::PLAYER_DO_ACTION, {1});
    EXPECT_FALSE(dispatcher);
}

struct View : Object {};
// Not a View and not an Object: a mapping to it can only match a view that also implements it.
struct IVideo {
    virtual ~IVideo() = default;
};
struct Seat : View {};
// Fits both mappings of the test below and so gets two mediators.
struct VideoSeat : Seat, IVideo {};
struct LobbyVideoSeat : VideoSeat {};

std::vector<std::string> mediators;
struct SeatMediator : Mediator {
    Inject<Seat> view;
    void initialize() override {
        mediators.push_back("seat");
        // Remembered events reach a listener that comes too late: if the event was raised earlier,
        // onGame runs at once, within initialize.
        rememberedEvents->listen(ApplicationEvent::RECONNECT_COMPLETE, this, &SeatMediator::onGame);
    }
    void onGame() { mediators.push_back("game"); }
    void destroy() override { mediators.push_back("seat ends"); }
};
struct VideoMediator : Mediator {
    Inject<IVideo> view;
    // The view is offered only under the type that was mapped, here IVideo. If the seat came along
    // under its class too, "wrong" would be noted.
    Inject<Seat, OPTIONAL> notOffered;
    void initialize() override { mediators.push_back(notOffered ? "wrong" : "video"); }
};

TEST(Wiring, ViewsGetTheirMediatorsInOrderAndLoseThemOnLeaving) {
    TestContext test;
    mediators.clear();
    auto map = test.context.get<MediatorMap>();
    map->map<Seat>().toMediator<SeatMediator>();
    map->map<IVideo>().except<LobbyVideoSeat>().toMediator<VideoMediator>();
    // Must come before the raise, since only events marked this way are kept for mediators made
    // later.
    test.context.get<RememberedEvents>()->remember(ApplicationEvent::RECONNECT_COMPLETE);
    test.bus().raise(ApplicationEvent::RECONNECT_COMPLETE);

    auto seat = make<VideoSeat>();
    map->mediate(*seat);
    // Mediating the same view again adds nothing.
    map->mediate(*seat);
    // The exception takes the video mediator from this class, so only "seat" and "game" follow.
    // Nothing in the test holds this view, yet its mediator still answers at the end.
    map->mediate(*make<LobbyVideoSeat>());
    EXPECT_THAT(mediators, ElementsAre("seat", "game", "video", "seat", "game"));
    mediators.clear();
    map->unmediate(*seat);
    // Forgets the stored event without removing the listeners, which hear the next raise as usual.
    test.context.get<RememberedEvents>()->drop(ApplicationEvent::RECONNECT_COMPLETE);
    test.bus().raise(ApplicationEvent::RECONNECT_COMPLETE);
    EXPECT_THAT(mediators, ElementsAre("seat ends", "game")) << "only the lobby's seat is left";
}

// Callers "a" and "b" share the first load, although "b" doesn't want the cache, and fail
// together. "c" has to start a second, since the failed one is forgotten. "d" is served from it,
// and "e" forces a third.
TEST(LoadOnce, SharesARunningLoadAndForgetsAFailedOne) {
    TestLoop test;
    LoadOnce<int> levels{Rejected::FORGOTTEN};
    std::vector<Ref<Deferred<int>>> loads;
    std::vector<std::string> heard;
    const auto get = [&](bool fromCache, std::string who) {
        // The start function only stores the load, so the test settles it when it likes. The
        // owner's handler hears each result before the callers do.
        levels
            .load(
                fromCache, [&](const Ref<Deferred<int>>& load) { loads.push_back(load); },
                unowned([&](const int& value) { heard.push_back("owner " + std::to_string(value)); }))
            .then(unowned([&heard, who](const int& value) { heard.push_back(who + std::to_string(value)); }),
                  unowned([&heard, who] { heard.push_back(who + "failed"); }));
    };
    get(true, "a ");
    get(false, "b ");
    loads[0]->reject(make<Error>("time out"));
    test.settle();
    get(true, "c ");
    ASSERT_EQ(loads.size(), 2);
    loads[1]->resolve(3);
    test.settle();
    get(true, "d ");
    test.settle();
    EXPECT_EQ(loads.size(), 2);
    get(false, "e ");
    // Dropping during a load cuts off the owner but not the caller: "e" still gets 4, and no
    // "owner 4" is heard.
    levels.drop();
    loads[2]->resolve(4);
    test.settle();
    EXPECT_THAT(heard, ElementsAre("a failed", "b failed", "owner 3", "c 3", "d 3", "e 4"));
}

// The error reaches the first caller directly and is also kept as the result of the load. The
// second start function never settles anything, so the message can only come from the kept
// failure.
TEST(LoadOnce, ALoadThatThrowsAtItsStartIsRejected) {
    TestLoop test;
    LoadOnce<> load{Rejected::KEPT};
    EXPECT_THROW(load.load(true, [](const auto&) { throw Error("no provider"); }), Error);
    std::string message;
    load.load(true, [](const auto&) {}).otherwise(unowned([&](const Ref<Error>& error) {
        message = error->message();
    }));
    test.settle();
    EXPECT_EQ(message, "no provider");
}

} // namespace
} // namespace poker::foundation
