/*
 * Builds the pages about a tourney the player has joined or may join: the info panel at the table,
 * the waiting window in its stages, the chooser and the exit window. own() and leave() each
 * prepare one window and let a callback put it into the wanted state, so that a page differs from
 * its neighbours only in that callback. The pages are registered at startup through addPages.
 */
#include "Pages.h"
#include "Tourneys.h"
#include "game/screen/PanelTourneyInfoView.h"
#include "tourney/popups/PopupExitTourneyView.h"
#include "tourney/popups/PopupQuickTourneyView.h"
#include "tourney/popups/PopupSnGGameView.h"

// What a player sees of his own tourney.
namespace poker::gallery {

namespace {

// The flag is a template parameter so that panel<false> and panel<true> are two plain functions,
// which go into the page list without a wrapping lambda.
template <bool isTimeLimit>
Ref<DisplayObject> panel() {
    auto all = make<StageGroup>();
    const auto panel = all->add(make<game::PanelTourneyInfoView>(), {.left = 5, .bottom = 5});
    panel->setTourneyBlinds(12'800, 25'600);
    panel->setPlayersCount(18, 3);
    panel->setTourneyTime("23:59:59");
    panel->setTourneyTimeLimit(isTimeLimit);
    return all;
}
// A null type leaves the window without a model, as none() needs. fill comes last, so the counts
// and the state it sets are applied on top of the model.
Ref<DisplayObject> own(const char* type, const std::function<void(tourney::PopupSnGGameView& window)>& fill) {
    auto window = make<tourney::PopupSnGGameView>();
    window->setTitle(phrase("popups.quickGame.sng.caption"));
    if (type) window->setModel(*tourneyOf(tourneyContract(type)));
    fill(*window);
    return inTheMiddle(window);
}
Ref<DisplayObject> waiting() {
    return own("TIME_LIMIT", [](auto& window) {
        window.setParticipants(4, 18);
        window.showWaitingPlayers();
    });
}
Ref<DisplayObject> closed() {
    // All 18 of 18 places are taken here, and the countdown and the button are shown explicitly.
    // starting() has the same counts but shows neither.
    return own("KNOCKOUT", [](auto& window) {
        window.setParticipants(18, 18);
        window.showCountDownTime("00:01:59");
        window.showQuickTakePlaceButton();
    });
}
Ref<DisplayObject> starting() {
    return own("DOUBLE", [](auto& window) { window.setParticipants(18, 18); });
}
Ref<DisplayObject> none() {
    return own(nullptr, [](auto& window) { window.showNoTourney(); });
}
Ref<DisplayObject> chooser() {
    auto window = make<tourney::PopupQuickTourneyView>();
    window->setTitle(phrase("popups.quickGame.tables.tourneys"));
    window->setRoomTypes(4);
    window->setSelectedRoomType("MIDDLE", 20'000, 1'000'000);
    return inTheMiddle(window);
}
// The title is common to both exits; the callback chooses which promotion appears, for joining a
// friend or for leaving.
Ref<DisplayObject> leave(const std::function<void(tourney::PopupExitTourneyView& window)>& fill) {
    auto window = make<tourney::PopupExitTourneyView>();
    window->setTitle(phrase("popups.exitTourney.caption"));
    fill(*window);
    return inTheMiddle(window);
}
Ref<DisplayObject> leaveForFriend() {
    return leave([](auto& window) { window.showJoinPromotion("Wilhelmina of Montevideo"); });
}
Ref<DisplayObject> leaveForLobby() {
    return leave([](auto& window) { window.showLeavePromotion(); });
}

// The list is built only when pages() calls the lambda, so no window is made at startup.
const bool isAdded = addPages([] {
    return std::vector<Page>{
        {"mytourney-passed", panel<false>, EACH_LANGUAGE}, {"mytourney-left", panel<true>, EACH_LANGUAGE},
        {"mytourney-waiting", waiting, EACH_LANGUAGE},     {"mytourney-closed", closed, EACH_LANGUAGE},
        {"mytourney-starting", starting, EACH_LANGUAGE},   {"mytourney-none", none, EACH_LANGUAGE},
        {"mytourney-join", leaveForFriend, EACH_LANGUAGE}, {"mytourney-leave", leaveForLobby, EACH_LANGUAGE},
        {"mytourney-chooser", chooser, EACH_LANGUAGE}};
});

} // namespace

} // namespace poker::gallery
