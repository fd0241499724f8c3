/*
 * Measures the player's inbox: scrolling through 1,000 items, the arrival of one, the memory held
 * while items come and go, and a change of language with the lobby on the stage. Items enter
 * through the notification service, and a frame consists of validating the display tree and
 * collecting it into vertices. The scrolling case builds its page directly, while the others work
 * on the fixture with open windows.
 */
#include <benchmark/benchmark.h>

#include "AllocationCount.h"
#include "OpenWindows.h"
#include "Rounds.h"
#include "assets/locales/DeviceService.h"
#include "assets/resources/BundleCommands.h"
#include "display/text/Fonts.h"
#include "foundation/events/ApplicationEvent.h"
#include "inbox/Informers.h"
#include "inbox/NotificationsView.h"
#include "lobby/TopLobbyView.h"
#include "player/respects/NotificationRespectReceived.h"
#include "player/user/UserNotifications.h"
#include "player/user/UserProfileModel.h"
#include "player/user/UserService.h"
#include "tourney/TourneyNotifications.h"

namespace poker {
namespace {

// 1,000 items of the player's inbox on their way, per frame. Faces and amounts are among them.
void scrollingInbox(benchmark::State& state) {
    TestPlayer player;
    const auto animator = make<Animator>();
    HiddenGpu gpu;
    Painter painter;
    Fonts::get().add("benchmark", "/usr/share/fonts/truetype/open-sans/OpenSans-Semibold.ttf");
    addPlainPictures();
    const auto service = player.get<notifications::NotificationService>();
    const auto users = player.get<player::UserService>();
    // Each round adds two items, one with a face and one with an amount, which makes 1,000.
    for (int i = 0; i < 500; ++i) {
        const auto user = users->getOrCreateUserBaseModel("user" + std::to_string(i));
        user->profile().nickName.set("Player number " + std::to_string(i));
        service->addNotification<player::NotificationRespectReceived>(user);
        service->addNotification<player::NotificationVisitBonus>(make<player::Currency>(0, 1000.0 * i));
    }
    const auto stage = make<GpuStage>(683, 384);
    const auto page = make<inbox::NotificationsView>();
    page->setItems(player.get<inbox::InboxItems>());
    page->addNotifications(service->notifications());
    page->setSize(444, 270);
    stage->addChild(page);
    // The list must be laid out before it is scrolled, since its greatest scroll position comes
    // from the layout and is the divisor below.
    ValidationQueue::get().validateAll();
    controls::CustomList& list = page->list();
    double position = 0;
    for (auto _ : state) {
        // Five further with each frame and back to the start past the end: of a way of 1000,
        // position 997 becomes 2.
        position = std::fmod(position + 5, list.maxVerticalScrollPosition());
        list.scrollTo(0, position);
        ValidationQueue::get().validateAll();
        painter.collect(*stage);
    }
    state.counters["way"] = list.maxVerticalScrollPosition();
    // Empties the stage while the player, the fonts and the painter are still there.
    stage->removeChildren();
}
BENCHMARK(scrollingInbox);

// A window as it is at a table, which lists news as it comes.
struct OpenInbox : OpenWindows {
    void open() {
        popups->showPopup<inbox::PopupOnGameInformerView>();
        draw();
    }
    void draw() {
        ValidationQueue::get().validateAll();
        painter.collect(*stage);
    }
    // With a face and an amount.
    void add(int number) {
        const auto user =
            test.get<player::UserService>()->getOrCreateUserBaseModel("user" + std::to_string(number));
        user->profile().nickName.set("Player number " + std::to_string(number));
        service->addNotification<tourney::NotificationKnockOutPlayer>(user, 1000.0 * number);
    }

    // The service belongs to the same test player as the popups, so what is added here reaches the
    // open window.
    Ref<notifications::NotificationService> service = test.get<notifications::NotificationService>();
};

// What an item costs the frame in which it arrives, with the inbox closed and open.
void itemArrives(benchmark::State& state) {
    OpenInbox inbox;
    // With the window closed, the same work shows what an item costs where no list displays it.
    if (state.range(0) != 0) inbox.open();
    int number = 0;
    for (auto _ : state) {
        inbox.add(++number);
        inbox.draw();
        state.PauseTiming();
        // Clears the item and draws once more outside the timing, so each arrival meets an empty
        // inbox and the removal isn't charged to the next one.
        inbox.service->removeAllNotification();
        inbox.draw();
        state.ResumeTiming();
    }
}
BENCHMARK(itemArrives)->Arg(0)->Arg(1)->Iterations(rounds(2000))->Unit(benchmark::kMicrosecond);

// Whatever has come and gone, it stays the same.
void memoryAfterItems(benchmark::State& state) {
    OpenInbox inbox;
    inbox.open();
    int number = 0;
    for (auto _ : state) {
        // The numbers repeat after 50, so the same users come again and their models don't add to
        // the memory.
        inbox.add(number % 50);
        inbox.draw();
        // At most ten items are held at a time.
        if (++number % 10 == 0) inbox.service->removeAllNotification();
        inbox.test.advance(16);
        // Both readings follow a removal, as 100 and 5000 are multiples of ten, so they compare an
        // emptied inbox with an emptied inbox.
        if (number == 100 || number == 5000)
            state.counters["MB after " + std::to_string(number)] = static_cast<double>(bytesInUse()) / 1e6;
    }
}
BENCHMARK(memoryAfterItems)->Iterations(rounds(5000))->Unit(benchmark::kMicrosecond);

// From picking a language to the lobby that speaks it.
void languageToPicture(benchmark::State& state) {
    OpenWindows windows;
    TestPlayer& test = windows.test;
    test.holdBalances(R"({"0":1,"3":1})");
    // Added at index 0, so the lobby lies beneath whatever else is on the stage.
    windows.stage->addChildAt(lobby::TopLobbyView::create(683, 77), 0);
    // The directory is prepared and the configuration fetched before the locale is initialized,
    // and the loop settles in between so that their work is done.
    test.commands().run<assets::PrepareResourceDirectoryCommand>();
    test.commands().run<assets::GetResourceConfigCommand>();
    test.loop.settle();
    const auto device = test.get<assets::DeviceService>();
    device->initializeLocale();
    for (auto _ : state) {
        // Picks whichever of the two isn't current, so that each round is a real change. From any
        // language but French it goes to French first.
        const std::string code = device->currentLocaleCode() == "fr" ? "de" : "fr";
        test.bus().raise(foundation::ApplicationEvent::CHANGE_LANGUAGE, {.localeCode = code});
        // The change ends some time after the event, so the picture is made once the new code is
        // in force. This wait is part of the measured time.
        if (!test.loop.waitFor([&] { return device->currentLocaleCode() == code; }))
            return state.SkipWithError("the language doesn't change");
        ValidationQueue::get().validateAll();
        windows.painter.collect(*windows.stage);
    }
}
BENCHMARK(languageToPicture)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
} // namespace poker
