#include "GalleryTheme.h"
#include "Pages.h"
#include "game/screen/PanelTourneyInfoView.h"
#include "tourney/popups/PopupExitTourneyView.h"
#include "tourney/popups/PopupSnGGameView.h"

// What a player sees of his own tourney.
namespace poker::gallery {

namespace {

Ref<DisplayObject> inTheMiddle(const Ref<Control>& window) {
    auto all = make<StageGroup>();
    all->add(window, CENTERED);
    return all;
}

Ref<DisplayObject> panel() {
    auto all = make<StageGroup>();
    const auto panel = all->add(make<game::PanelTourneyInfoView>(), {.left = 5, .bottom = 5});
    panel->setTourneyBlinds(12'800, 25'600);
    panel->setPlayersCount(18, 3);
    panel->setTourneyTime("23:59:59");
    return all;
}
Ref<DisplayObject> own() {
    auto window = make<tourney::PopupSnGGameView>();
    window->setTitle(phrase("popups.quickGame.sng.caption"));
    window->setParticipants(4, 18);
    window->showWaitingPlayers();
    window->showQuickTakePlaceButton();
    return inTheMiddle(window);
}
Ref<DisplayObject> leave() {
    auto window = make<tourney::PopupExitTourneyView>();
    window->setTitle(phrase("popups.exitTourney.caption"));
    window->showJoinPromotion("Wilhelmina of Montevideo");
    return inTheMiddle(window);
}

constexpr struct {
    const char* name;
    Ref<DisplayObject> (*build)();
} PAGES[] = {{"panel", panel}, {"own", own}, {"leave", leave}};

const bool isAdded = addPages([] {
    std::vector<Page> all;
    for (const std::string code : {"ru", "de", "es", "tr", "it", "fr", "en"}) {
        for (const auto& [name, build] : PAGES) {
            all.push_back({std::string("mytourney-") + name + "-" + code, [code, build = build](GpuStage&) {
                               speak(code);
                               return build();
                           }});
        }
    }
    return all;
});

} // namespace

} // namespace poker::gallery
