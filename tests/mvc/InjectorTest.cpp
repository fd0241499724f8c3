#include "mvc/Payload.h"

#include <gmock/gmock.h>

namespace poker {
namespace {

struct IGreeter {
    virtual ~IGreeter() = default;
    virtual std::string greet() = 0;
};

struct Counter : Object {
    static inline int alive = 0;
    Counter() { ++alive; }
    ~Counter() override { --alive; }
};

struct Friend;
struct Visitor;

struct Greeter : Object, IGreeter {
    std::string greet() override { return "hello"; }
    void postConstruct() { ready = true; }
    void preDestroy() {
        if (destroyed) *destroyed = true;
    }
    Inject<Friend> other;
    Counter counter;
    bool ready = false;
    bool* destroyed = nullptr;
};

struct Friend : Object {
    Inject<Visitor, OPTIONAL> nothing;
    Ref<IGreeter> back;
    Counter counter;
};

struct Visitor : Object {
    Visitor() : greeting(greeter->greet()) {}
    Inject<IGreeter> greeter;
    InjectValue<double> amount{"amount"};
    std::string greeting;
};

TEST(Injector, FillsMembersBeforeTheConstructorBodyAndSharesSingletons) {
    auto injector = make<Injector>();
    injector->map<IGreeter>().toSingleton<Greeter>();
    injector->map<Friend>().toSingleton();
    injector->map<double>("amount").toValue(2.5);

    auto first = injector->create<Visitor>();
    auto second = injector->create<Visitor>();
    EXPECT_EQ(first->greeting, "hello");
    EXPECT_EQ(first->amount, 2.5);
    EXPECT_EQ(first->greeter.get(), second->greeter.get());

    bool destroyed = false;
    auto greeter = injector->get<IGreeter>().as<Greeter>();
    EXPECT_TRUE(greeter->ready);
    greeter->destroyed = &destroyed;
    injector->get<Friend>()->back = greeter; // a ring
    injector->get<Friend>()->back = nullptr;
    greeter = nullptr;
    first = second = nullptr;
    injector->destroy();
    EXPECT_TRUE(destroyed);
    EXPECT_EQ(Counter::alive, 0);
}

TEST(Injector, SaysWhatIsMissingAndWhoWantsIt) {
    auto injector = make<Injector>();
    try {
        injector->create<Visitor>();
        FAIL();
    } catch (const Error& error) {
        EXPECT_EQ(error.message(), "Nothing is mapped to IGreeter, wanted by Visitor");
    }
}

TEST(Injector, ChildrenAddToTheirParentAndFillAnObjectAgain) {
    auto parent = make<Injector>();
    parent->map<IGreeter>().toSingleton<Greeter>();
    parent->map<Friend>().toSingleton();
    auto child = parent->createChild();
    child->map<double>("amount").toValue(1);
    auto visitor = child->create<Visitor>();
    EXPECT_EQ(visitor->amount, 1);
    child->map<double>("amount").toValue(3);
    child->injectInto(*visitor);
    EXPECT_EQ(visitor->amount, 3);
    EXPECT_EQ(visitor->greeter.get(), parent->get<IGreeter>().get());
}

TEST(Injector, LooksUpWhatIsLateAtEachUse) {
    struct Late : Object {
        Inject<IGreeter, LATE> greeter;
    };
    auto injector = make<Injector>();
    auto late = injector->create<Late>();
    EXPECT_FALSE(late->greeter);
    EXPECT_THROW(late->greeter->greet(), Error);
    injector->map<Friend>().toSingleton();
    for (int server = 0; server < 2; ++server) {
        injector->map<IGreeter>().toSingleton<Greeter>();
        EXPECT_EQ(late->greeter->greet(), "hello");
        EXPECT_EQ(late->greeter.get(), injector->get<IGreeter>());
    }
}

namespace lobby {
struct PlaceView : Object {};
} // namespace lobby
namespace table {
struct PlaceView : Object {};
} // namespace table

TEST(Injector, TellsClassesOfOneNameApart) {
    auto injector = make<Injector>();
    auto view = make<table::PlaceView>();
    const PayloadScope scope(*injector, {}, view.get());
    EXPECT_FALSE(injector->has<lobby::PlaceView>());
    EXPECT_EQ(injector->find<table::PlaceView>(), view);
}

} // namespace
} // namespace poker
