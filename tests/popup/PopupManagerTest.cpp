/*
 * Runs the popup manager on a test stage: opening, pooling, stacking, hiding and closing windows
 * by code, by touch and by the Back key, and the short prompts that go by themselves. The fixture
 * builds the manager through the injector, gives it a root container and notes each opening as o
 * and each closing as c in one string. Windows are asked for by class, so the tests use several
 * distinct window types. Time matters: a window opened by code ignores input at first, which is
 * why many tests pass 700 before they touch anything.
 */
#include "popup/PopupManager.h"

#include <gtest/gtest.h>

#include "kit/Button.h"
#include "kit/Callout.h"
#include "kit/TextInput.h"
#include "mvc/MediatorMap.h"
#include "popup/AbstractPopup.h"
#include "popup/CloseViewManager.h"
#include "popup/PopupRootContainer.h"
#include "popup/Windows.h"
#include "popup/prompt/PromptManager.h"
#include "session/popups/SessionPopups.h"
#include "session/sequences/ServerReconnectCommand.h"
#include "support/PlainPictures.h"
#include "support/TestContext.h"
#include "support/TestScreen.h"

using namespace poker;
using namespace poker::popup;
using namespace poker::session;
using foundation::ApplicationEvent;

namespace {

// The number does nothing but make a separate type of each instance, since the manager finds
// windows by class.
template <int id>
struct Window : AbstractPopup {
    Window() { setSize(200, 100); }
    // Lets a test tell a cancelled window from one closed by code. The tests hold a Ref to the
    // window, so the count can be read after it has closed.
    void onCancel() override {
        AbstractPopup::onCancel();
        ++cancels;
    }
    int cancels = 0;
    // Receives what showPopup is given in braces: {1} makes number 1, and a call without data
    // brings it back to 0.
    struct {
        int number = 0;
    } data;
};
using A = Window<0>;
using B = Window<1>;
using C = Window<2>;
struct DerivedA : A {};

struct Popups : testing::Test {
    Popups() {
        // Mapped before the manager is created, so that it can be given this very object, which
        // the tests later switch off and on through isEnabled.
        injector->map<popup::CloseViewManager>().toValue(backKey);
        popups = injector->create<PopupManager>();
        screen.stage->addChild(layer);
        popups->setRoot(layer);
        popups->listen(PopupEvent::OPEN, unowned([this] { events += 'o'; }));
        popups->listen(PopupEvent::CLOSE, unowned([this] { events += 'c'; }));
    }
    // The body of a destructor runs before the members go, so the windows close while the layer,
    // the screen and the string used by the listeners still exist.
    ~Popups() override { popups->closeAll(true); }

    TestScreen screen;
    Ref<Injector> injector = make<Injector>();
    Ref<popup::CloseViewManager> backKey = make<popup::CloseViewManager>(*screen.native);
    Ref<PopupRootContainer> layer = make<PopupRootContainer>();
    Ref<PopupManager> popups;
    std::string events;
};

TEST_F(Popups, theSameWindowComesBackWithNewData) {
    popups->showPopup<A>({1});
    const Ref<A> first = popups->getPopup<A>();
    popups->showPopup<B>();
    popups->showPopup<A>();
    EXPECT_EQ(popups->getPopup<A>(), first);
    EXPECT_EQ(first->data.number, 0);
    // Asking for an open window again closes and reopens it: o for A, o for B, then c and o for A.
    EXPECT_EQ(events, "ooco");
    EXPECT_EQ(layer->childAt(layer->numChildren() - 1), first.get());
    // The overlay lies directly beneath the top window and thus covers B, which is further down.
    EXPECT_TRUE(layer->isOverlay(layer->childAt(layer->numChildren() - 2)));
    screen.frame();
    EXPECT_EQ(first->x(), (683 - 200) / 2.0);

    // Its mediator has released what it shows: the next one is made anew.
    popups->closePopup(*first);
    // Without this the pool would hand back the same instance. The Ref named first keeps the old
    // one alive, so the new one can't happen to get its address.
    popups->clearFromPool<A>();
    popups->showPopup<A>();
    EXPECT_NE(popups->getPopup<A>(), first);
}

// A resting mouse or an open list doesn't end with a touch when the server opens a window.
TEST_F(Popups, coverWhatPointsAtSomethingBeneathThem) {
    const auto origin = make<Button>();
    screen.stage->addChild(origin);
    const auto callout = Callout::show(make<Label>("?"), *origin);
    // Makes sure the callout was open at all, or the check after showPopup would pass for nothing.
    ASSERT_TRUE(callout->isOpen());
    const auto input = make<TextInput>();
    screen.stage->addChild(input);
    input->setFocus();
    popups->showPopup<A>();
    EXPECT_FALSE(callout->isOpen());
    EXPECT_FALSE(input->hasFocus()) << "Enter would send or buy there";
}

TEST_F(Popups, answerAtOnceWhoeverHasAskedForThem) {
    const auto key = make<Button>();
    key->setSize(50, 50);
    // Index 0 puts the key beneath the popup layer, so an open window's overlay covers it.
    screen.stage->addChildAt(key, 0);
    key->listen(ControlEvent::TRIGGERED, unowned([this] { popups->showPopup<A>(); }));
    screen.frame();
    screen.tapTwice(*key);
    EXPECT_EQ(popups->popupsCount(), 1u) << "the second tap was meant for the key";
    // No time has to pass here, unlike for windows opened by code: this one was asked for with a
    // tap. The tap falls on the key's place, which lies outside the window, and closes it.
    screen.tap(*key);
    EXPECT_EQ(popups->popupsCount(), 0u) << "beside the window";
}

TEST_F(Popups, aWindowHidesTheOthersAsLongAsItIsThere) {
    popups->showPopup<C>();
    // The second argument makes B hide the windows that are already there. A, opened without it,
    // changes nothing about that, so C stays hidden when A closes and returns only when B does.
    popups->showPopup<B>({}, true);
    popups->showPopup<A>();
    const Ref<C> hidden = popups->getPopup<C>();
    EXPECT_FALSE(hidden->visible());
    popups->closeByClass<A>();
    EXPECT_FALSE(hidden->visible());
    popups->closeByClass<B>();
    EXPECT_TRUE(hidden->visible());

    // Closed while it was hidden, it shows again the next time.
    popups->showPopup<B>({}, true);
    popups->leftOnly<B>();
    popups->showPopup<C>();
    EXPECT_TRUE(popups->getPopup<C>()->visible());
}

TEST_F(Popups, touchesAndTheBackKeyCloseTheNewest) {
    popups->showPopup<A>();
    popups->showPopup<B>();
    const Ref<A> lower = popups->getPopup<A>();
    const Ref<B> upper = popups->getPopup<B>();
    // Moves A to the front but doesn't make it the newest: the tap beside the windows still
    // cancels B first.
    popups->movePopupInstanceOnTop(*lower);
    // At 600 both a tap and the Back key are still ignored. The 100 added below make 700, after
    // which they count.
    screen.pass(600);
    screen.tapAt({5, 5});
    screen.press(Key::BACK);
    EXPECT_EQ(popups->popupsCount(), 2u) << "nobody can have meant to close what has come unasked";
    screen.pass(100);
    screen.tapAt({341, 192}); // on the windows
    EXPECT_EQ(popups->popupsCount(), 2u);
    // A tap beside a modal window doesn't close it, and it doesn't reach past it to the lower one
    // either.
    upper->setModal(true);
    screen.tapAt({5, 5});
    EXPECT_EQ(popups->popupsCount(), 2u);
    upper->setModal(false);
    screen.tapAt({5, 5}); // beside them
    EXPECT_EQ(upper->cancels, 1);
    EXPECT_EQ(popups->popupsCount(), 1u);

    backKey->isEnabled = false;
    screen.press(Key::BACK);
    EXPECT_EQ(popups->popupsCount(), 1u);
    backKey->isEnabled = true;
    screen.press(Key::BACK);
    EXPECT_EQ(lower->cancels, 1);
    EXPECT_EQ(popups->popupsCount(), 0u);
    // With no A open there is nothing to move, and that is an error, not a silent return.
    EXPECT_THROW(popups->movePopupOnTop<A>(), Error);
}

TEST_F(Popups, whoTapsAWindowTooEarlyTapsAgainAtOnce) {
    popups->showPopup<A>();
    const auto key = make<Button>();
    key->setSize(50, 30);
    popups->getPopup<A>()->addChild(key);
    int taps = 0;
    key->listen(ControlEvent::TRIGGERED, unowned([&] { ++taps; }));
    screen.pass(600);
    screen.tap(*key);
    EXPECT_EQ(taps, 0);
    // The early tap must not start the wait anew: 110 after it, the next tap already counts, and
    // it counts once.
    screen.pass(110);
    screen.tapAtOnce(screen.middleOf(*key));
    EXPECT_EQ(taps, 1);
}

TEST_F(Popups, aWindowThatWaitsForTheOthersComesOnce) {
    injector->map<PopupManager>().toValue(popups);
    const auto waiting = injector->create<WindowOf<A>>();
    // Puts off the opening until the other windows are gone. Called twice below, it must still
    // lead to a single opening.
    const auto askFor = [&] { waiting->afterOthers(unowned([&] { waiting->open({}, false); })); };
    popups->showPopup<B>();
    popups->showPopup<C>();
    askFor();
    askFor();
    popups->closeByClass<C>();
    // Long enough for B to accept the tap beside it. Meanwhile the request keeps waiting, since
    // only one of the two windows has closed.
    screen.pass(700);
    EXPECT_FALSE(waiting->isOpen());
    screen.tapAt({5, 5}); // closes the last one
    ASSERT_TRUE(waiting->isOpen());
    EXPECT_FALSE(popups->getPopup<A>()->touchable()) << "nobody has asked for it";
    popups->closeByClass<A>();
    // A second request left in the queue would open the window again in this frame.
    screen.frame();
    EXPECT_FALSE(waiting->isAnyOpen());

    popups->showPopup<B>();
    askFor();
    // Opening it directly settles the waiting request too, so nothing comes up once A and B are
    // closed.
    waiting->open({}, false); // by the player himself
    popups->closeByClass<A>();
    popups->closeByClass<B>();
    screen.frame();
    EXPECT_FALSE(waiting->isAnyOpen());
}

TEST_F(Popups, aWindowOpenedAgainByTheEndOfItselfKeepsItsBackKey) {
    // Reopens A from inside its own CLOSE event, while the manager is still busy closing it.
    const auto again = popups->listen(PopupEvent::CLOSE, unowned([this] { popups->showPopup<A>(); }));
    popups->showPopup<A>();
    popups->closePopup(*popups->getPopup<A>());
    // Has to go before the Back key is pressed, or that closing would open A once more.
    again->remove();
    EXPECT_TRUE(popups->isPopupShowing<A>());
    screen.pass(700);
    screen.press(Key::BACK);
    EXPECT_FALSE(popups->isPopupShowing<A>());
    screen.press(Key::BACK); // no entry of it is left over
    // First opening, its end, the reopening inside that end, and the closing by Back. The second
    // press adds no letter.
    EXPECT_EQ(events, "ococ");
}

TEST_F(Popups, whatNeedsAnAnswerStaysOnTopUntilItIsClosed) {
    popups->showPopup<C>();
    const Ref<C> question = popups->getPopup<C>();
    popups->closePopup(*question);
    // The window was opened and closed just to get hold of the pooled instance. The next showPopup
    // brings that instance back with the flag set.
    question->needsAnswer = true;
    popups->showPopup<C>();
    // Though A is told to hide the others, the question stays visible and in front, and Back then
    // closes neither of them.
    popups->showPopup<A>({}, true);
    EXPECT_TRUE(question->visible());
    EXPECT_EQ(layer->childAt(layer->numChildren() - 1), question.get());
    screen.press(Key::BACK);
    EXPECT_EQ(popups->popupsCount(), 2u);
    // Neither this nor leftOnly<B>() removes the question, although it isn't a B. A is gone
    // afterwards, which leaves a count of 1.
    popups->closeAll(true);
    popups->leftOnly<B>();
    EXPECT_EQ(popups->popupsCount(), 1u);

    popups->closePopup(*question);
    // Cleared because the instance may be shown again from the pool.
    question->needsAnswer = false;
    popups->showPopup<B>();
    screen.pass(700);
    screen.press(Key::BACK);
    EXPECT_EQ(popups->popupsCount(), 0u);
}

TEST_F(Popups, classesCountWithTheirSubclasses) {
    popups->showPopup<DerivedA>();
    popups->showPopup<B>();
    EXPECT_TRUE(popups->isPopupShowing<A>());
    // DerivedA counts as an A and stays, while B is closed.
    popups->leftOnly<A>();
    EXPECT_EQ(popups->popupsCount(), 1u);
    popups->closeByClass<A>();
    EXPECT_EQ(popups->popupsCount(), 0u);
    // The overlay must leave the layer together with the last window.
    EXPECT_EQ(layer->numChildren(), 0u);
}

// The pictures and texts may not be there yet.
TEST_F(Popups, ofTheServerWaitForTheEndOfTheStart) {
    addPlainPictures();
    Context context;
    context.injector().map<PopupManager>().toValue(popups);
    const auto server = context.injector().create<SessionPopups>();
    // Registered after SessionPopups was made, so mapLosses runs at the same event that brings up
    // the waiting windows. Even so, no listener for NETWORK_NOT_CONNECTED may be left once the ban
    // is shown.
    context.bus().listen(ApplicationEvent::INIT_APPLICATION_COMPLETE, unowned([&] {
                             session::ServerReconnectCommand::mapLosses(*context.get<EventCommandMap>());
                         }));
    server->showGameBan({});
    server->showTechnicalWorks();
    // Both requests are held back and not dropped: the event on the next line shows the two
    // windows.
    EXPECT_EQ(popups->popupsCount(), 0u);
    context.bus().raise(ApplicationEvent::INIT_APPLICATION_COMPLETE);
    EXPECT_EQ(popups->popupsCount(), 2u);
    EXPECT_FALSE(context.bus().hasListener(ApplicationEvent::NETWORK_NOT_CONNECTED)) << "he is banned";
    context.bus().raise(ApplicationEvent::CREATE_PRELOADER);
    EXPECT_EQ(popups->popupsCount(), 0u) << "the next player isn't";
}

TEST(Prompts, showTheNewestTwoAndGoByThemselves) {
    TestScreen screen;
    addPlainPictures();
    const auto prompts = make<PromptManager>();
    prompts->setPromptContainer(*screen.stage);
    prompts->paddingTop = 3;
    EXPECT_THROW(prompts->showPrompt("?", "icon"), ArgumentError);
    for (const char* text : {"one", "two", "three"})
        prompts->showPrompt(text);
    // Exactly three also shows that the refused prompt left nothing on the stage. The oldest is on
    // its way out and has gone 500 later.
    EXPECT_EQ(screen.stage->numChildren(), 3u);
    screen.pass(500);
    ASSERT_EQ(screen.stage->numChildren(), 2u);
    const Ref<DisplayObject> older(screen.stage->childAt(0));
    const Ref<DisplayObject> newest(screen.stage->childAt(1));
    EXPECT_DOUBLE_EQ(newest->y(), 3);
    // Below the newest, with the padding of 3 both above and beneath it: 3 + height + 3.
    EXPECT_DOUBLE_EQ(older->y(), newest->height() + 6);
    // A prompt stays centred when the stage changes: the middle of 500 is 250.
    screen.stage->resize(500, 384);
    EXPECT_DOUBLE_EQ(newest->x() + newest->width() / 2, 250);

    // A tap sends the newest away early, and the older one moves up to its place at y = 3.
    screen.tap(*newest);
    screen.pass(700);
    EXPECT_EQ(screen.stage->numChildren(), 1u);
    EXPECT_DOUBLE_EQ(older->y(), 3);
    screen.pass(5000);
    EXPECT_EQ(screen.stage->numChildren(), 0u);
}

} // namespace
