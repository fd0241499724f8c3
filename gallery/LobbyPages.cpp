/*
 * Builds the lobby with a sample player, the hourly bonus in both states, the exit window and a
 * poker table at several sizes. withPlayer fills the top bar for the whole lobby and for the table
 * pages alike. The table pages also replace the global EnvironmentUtil for as long as they are
 * being built, so the order of steps there matters.
 */
#include "Pages.h"
#include "TableLayouts.h"
#include "bonus/hourly/HourlyBonus.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "lobby/BottomLobbyView.h"
#include "lobby/GameTypeView.h"
#include "lobby/LobbyView.h"
#include "lobby/PopupExitGameView.h"
#include "lobby/TopLobbyView.h"
#include "lobby/banners/LobbyBanners.h"
#include "lobby/preview/LobbyGameView.h"
#include "lobby/preview/LobbyPlaceView.h"
#include "lobby/preview/LobbyPokerGameView.h"
#include "support/Seen.h"

// The whole lobby in each language, with all its ways into a game.
namespace poker::gallery {

namespace {

// Somebody with a long name and much to show.
Ref<DisplayObject> withPlayer(const Ref<StageGroup>& lobby) {
    // Works on any lobby that contains such a bar, and does nothing if present finds none.
    for (const auto& bar : present<lobby::TopLobbyView>(*lobby)) {
        bar->setNickname("Wilhelmina Mo");
        bar->setPokerLevel(128);
        bar->setLevelProgress(640, 1000);
        bar->setChipsAmount(987654321);
        bar->setCoinsAmount(1250);
        bar->setNewNotificationIcon(true);
        bar->createVideoAdvertisingButton();
        bar->setVideoAdsLabel("+1500");
        bar->banners()->showOfferWallBannerButton(3'000'000);
    }
    return lobby;
}

// Answers only the version question, with 3; it is installed just while a table page is built.
struct ThirdEdition final : foundation::EnvironmentUtil {
    int readGameVersionCode() const override { return 3; }
};

// A table of so many seats, where every third is free; 0 while it loads.
Ref<DisplayObject> thirdEdition(GpuStage& stage, int seats) {
    // Must be in place before the lobby is made and stay until its styles are settled below.
    foundation::EnvironmentUtil::setInstance(make<ThirdEdition>());
    auto lobby = make<lobby::LobbyPokerGameView>();
    withPlayer(lobby);
    for (const auto& table : present<lobby::LobbyGameView>(*lobby)) {
        // With 0 seats the loading bar is on, the arrows are off, and the loop ends before a
        // layout is asked for.
        table->setShowLoadingBar(seats == 0);
        table->setArrowsEnabled(seats > 0);
        if (seats == 0) break;
        // The division is in whole numbers, after the multiplication: 2 seats give 1, 5 give 3 and
        // 9 give 6.
        table->setPokerGame(*tableLayouts()->determinePreferredMetaTable(seats, true, false), seats * 2 / 3,
                            seats);
        for (const auto& place : table->room().places()) {
            // Indexes 2, 5 and 8 stay empty. Index 3 is a taken place, so the away view has a
            // player to show.
            if (place->index() % 3 == 2) continue;
            place->showPlayerView();
            place->avatar().setNickName("Wilhelmina Montgomery");
            place->avatar().setLevel(128);
            place->avatar().setShowAwayView(place->index() == 3);
        }
    }
    stage.addChild(lobby);
    ValidationQueue::get().validateAll(); // now, as styles depend on the edition
    // Takes the replacement away again, or pages built later would still be told version 3.
    foundation::EnvironmentUtil::setInstance(nullptr);
    return lobby;
}

// To be collected, and with the time that is left.
Ref<DisplayObject> hourlyBonus() {
    auto all = make<StageGroup>();
    auto rows = all->add(Column{.gap = LARGE_INDENT}, CENTERED);
    for (const bool isEnabled : {true, false}) {
        auto bonus = rows->add(make<bonus::HourBonus>(), {.height = LARGE_CONTROL_SIZE});
        bonus->setBonusEnabled(isEnabled);
        bonus->setEndDateTime(2'712'000);
    }
    return all;
}

Ref<DisplayObject> lobby() {
    return withPlayer(make<lobby::LobbyView>());
}
Ref<DisplayObject> exit() {
    auto window = make<lobby::PopupExitGameView>();
    window->setTitle(phrase("popups.exitGame.caption"));
    return window;
}

const bool isAdded = addPages([] {
    std::vector<Page> all{
        {"lobby", lobby, EACH_LANGUAGE}, {"lobby-bonus", hourlyBonus}, {"lobby-exit", exit}};
    // The number goes into the name, such as lobby-table-5, and is captured by value because the
    // builder is called long after this loop has ended.
    for (const int seats : {0, 2, 5, 9}) {
        all.push_back({"lobby-table-" + std::to_string(seats),
                       [seats](GpuStage& stage) { return thirdEdition(stage, seats); }});
    }
    return all;
});

} // namespace

} // namespace poker::gallery
