/*
 * Pins down how EventDispatcher delivers events and how a Subject groups subscriptions that end
 * together. The cases turn on lifetime: listeners that destroy their owner, themselves or the
 * dispatcher in the middle of a raise. Listeners tied to an owner fall silent when it goes, while
 * those wrapped in unowned have no owner to end them and capture locals of the test by reference.
 * The last test carries the same rules over to signals and promises.
 */
#include "kernel/EventDispatcher.h"
#include "kernel/Promise.h"
#include "kernel/Subject.h"

#include <gmock/gmock.h>

namespace poker {
namespace {

using testing::ElementsAre;

class TableEvent : public DataEvent {
public:
    using DataEvent::DataEvent;
    static constexpr EventName<TableEvent, Text> OPENED{"opened"};
    static constexpr EventName<TableEvent> CLOSED{"closed"};
};

// Asks whether the call compiles at all, since a payload of the wrong type is an error that no
// running test could show. OPENED carries a Text, so an int or a Ref<Object> must be refused.
template <class T>
concept Opens = requires(EventDispatcher& bus, const T& value) { bus.raise(TableEvent::OPENED, value); };
static_assert(Opens<Text> && !Opens<int> && !Opens<Ref<Object>>);

struct Listener : Object {
    void onOpened(const Text& name) { heard.push_back(name); }
    void onAnything() { heard.push_back("anything"); }
    std::vector<std::string> heard;
};

TEST(EventDispatcher, CallsByPriorityThenOrderOfAddingAndHoldsAMethodOnce) {
    EventDispatcher bus;
    std::vector<int> order;
    bus.listen(TableEvent::OPENED, unowned([&] { order.push_back(1); }));
    bus.listen(TableEvent::OPENED, unowned([&] { order.push_back(2); }));
    // Added last but with priority 5, so it runs ahead of the two with the default priority, which
    // keep their order of adding: 0, 1, 2.
    bus.listen(TableEvent::OPENED, unowned([&] { order.push_back(0); }), 5);
    auto listener = make<Listener>();
    bus.listen(TableEvent::OPENED, listener.get(), &Listener::onOpened);
    // The same method of the same object is held once: "7" is heard a single time, and the one
    // unlisten below is enough to remove it.
    bus.listen(TableEvent::OPENED, listener.get(), &Listener::onOpened);

    bus.raise(TableEvent::OPENED, "7");
    EXPECT_THAT(order, ElementsAre(0, 1, 2));
    EXPECT_THAT(listener->heard, ElementsAre("7"));

    bus.unlisten(TableEvent::OPENED, listener.get(), &Listener::onOpened);
    bus.raise(TableEvent::OPENED, "8");
    EXPECT_THAT(listener->heard, ElementsAre("7"));
}

TEST(EventDispatcher, ListensOverASnapshotAndEndsWithTheOwner) {
    EventDispatcher bus;
    std::vector<std::string> heard;
    auto owner = make<Listener>();
    bus.listen(TableEvent::OPENED, unowned([&] {
                   heard.push_back("first");
                   // The owner dies while the event is being delivered, so its listener further
                   // down the list must be skipped. The listener added on the next line waits for
                   // the next raise. That raise runs "first" again, which adds a second "late",
                   // but only the one from the first round is heard.
                   owner = nullptr;
                   bus.listen(TableEvent::OPENED, unowned([&] { heard.push_back("late"); }));
               }));
    bus.listen(TableEvent::OPENED, owner.get(), [&] { heard.push_back("owned"); });
    bus.raise(TableEvent::OPENED, "");
    EXPECT_THAT(heard, ElementsAre("first"));
    bus.raise(TableEvent::OPENED, "");
    EXPECT_THAT(heard, ElementsAre("first", "first", "late"));
}

TEST(EventDispatcher, SurvivesAListenerThatDestroysIt) {
    struct Sender : EventDispatcher {};
    auto sender = make<Sender>();
    int calls = 0;
    sender->listen(TableEvent::CLOSED, unowned([&] {
                       ++calls;
                       // Drops the last reference to the dispatcher inside its own raise. The
                       // second listener must still be called, which makes 2 calls.
                       sender = nullptr;
                   }));
    sender->listen(TableEvent::CLOSED, unowned([&] { ++calls; }));
    sender->raise(TableEvent::CLOSED);
    EXPECT_EQ(calls, 2);
}

TEST(EventDispatcher, AnOwnerDestroyedByItsOwnHandlerLivesUntilItReturns) {
    EventDispatcher bus;
    struct Popup : Object {
        void close() {
            *holder = nullptr;
            // The popup's last outside reference is gone by now, yet the method still uses its
            // members. This holds only if the dispatcher keeps the owner alive for the length of
            // the call.
            text += "closed";
            *result = text;
        }
        Ref<Popup>* holder;
        std::string text = "a popup whose text is too long to stand in place, ";
        std::string* result;
    };
    std::string result;
    auto popup = make<Popup>();
    popup->holder = &popup;
    popup->result = &result;
    bus.listen(TableEvent::CLOSED, popup.get(), &Popup::close);
    bus.raise(TableEvent::CLOSED);
    EXPECT_FALSE(popup);
    EXPECT_THAT(result, testing::EndsWith("closed"));
    EXPECT_FALSE(bus.hasListener(TableEvent::CLOSED));
}

TEST(EventDispatcher, EndedSubscriptionsAreSilentWhileTheOwnerLivesOn) {
    EventDispatcher bus;
    auto listener = make<Listener>();
    bus.listen(TableEvent::OPENED, listener.get(), &Listener::onAnything);
    // Ends the subscriptions made so far and no later ones: the object can listen again right
    // after, as the second half shows.
    listener->endSubscriptions();
    bus.raise(TableEvent::OPENED, "");
    EXPECT_TRUE(listener->heard.empty());
    bus.listen(TableEvent::OPENED, listener.get(), &Listener::onAnything);
    bus.raise(TableEvent::OPENED, "");
    EXPECT_THAT(listener->heard, ElementsAre("anything"));
}

TEST(Subject, SilencesAllThatBelongedToTheLastOne) {
    Loop loop;
    struct Place : Listener {
        Subject player{this};
    };
    auto place = make<Place>();
    EventDispatcher anna;
    Signal<int> balance;
    const auto avatar = make<Deferred<>>();
    const auto sit = [&] {
        // Lets go of whatever was bound through the subject before. As sit() runs twice, without
        // this each of the three sources would be heard twice.
        place->player.renew();
        place->player.listen(anna, TableEvent::OPENED, &Listener::onOpened);
        place->player.listen(balance,
                             [heard = &place->heard](int chips) { heard->push_back(std::to_string(chips)); });
        avatar->promise().then(place->player.bind(&Listener::onAnything));
    };
    sit();
    sit();
    // Promise handlers run after the turn, so "anything" comes last, behind the event and the
    // signal, which are delivered at once.
    loop.turn([&] {
        anna.raise(TableEvent::OPENED, "hello");
        balance.dispatch(50);
        avatar->resolve();
    });
    EXPECT_THAT(place->heard, ElementsAre("hello", "50", "anything"));

    place->endSubscriptions();
    EXPECT_FALSE(anna.hasListener(TableEvent::OPENED)) << "it ends with its owner's other callbacks";
    sit();
    // The callback destroys the Place that holds the very subject it was bound through, in the
    // middle of a dispatch. Afterwards the signal must have no listeners left.
    place->player.listen(balance, [&] { place = nullptr; });
    balance.dispatch(0);
    EXPECT_FALSE(place);
    EXPECT_FALSE(balance.hasListeners());
}

} // namespace
} // namespace poker
