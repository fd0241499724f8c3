/*
 * Adds the pages of the tourney windows, each in one language. window() opens the popup at the
 * view that P::CAPTION names, finds that view and lets a function fill it; info() builds on this
 * for the five states of registration, with a model from tourneyOf(). coming() and finish() show
 * popups of their own and do without it.
 */
#include "PageOf.h"
#include "Pages.h"
#include "Tourneys.h"
#include "tourney/popups/PopupFinishSnGView.h"
#include "tourney/popups/PopupTourneyComingView.h"
#include "tourney/popups/TourneyInfoView.h"
#include "tourney/popups/TourneyPlayersView.h"
#include "tourney/popups/TourneyPrizesView.h"
#include "tourney/popups/TourneyTablesView.h"

// The windows of tourneys.
namespace poker::gallery {

namespace {

using namespace tourney;
using table::TourneyPlayer;
using table::TourneyTables;

// The page as its mediator would fill it.
template <class P>
Ref<DisplayObject> window(const std::function<void(P& page)>& fill, const char* title = "Montevideo") {
    // The order matters: the view has to be shown by its caption before pageOf() can find it, and
    // it is filled before the window is placed.
    auto window = make<PopupTourneyInfo>();
    window->setTitle(title);
    window->showViewByType(P::CAPTION);
    fill(pageOf<P>(*window));
    return inTheMiddle(window);
}

Ref<DisplayObject> info(const char* type, const std::function<void(TourneyInfoView& page)>& fill) {
    return window<TourneyInfoView>([&](TourneyInfoView& page) {
        page.setModel(*tourneyOf(tourneyContract(type)));
        // The same numbers as usersCount and placesCount in tourneyContract(), so that the page
        // agrees with its model. The state's own button or label is set after both.
        page.setParticipants(4, 18);
        fill(page);
    });
}
Ref<DisplayObject> open() {
    return info("KNOCKOUT", [](TourneyInfoView& page) { page.showButtonRegisterDeregister(false); });
}
Ref<DisplayObject> registered() {
    return info("CLASSIC", [](TourneyInfoView& page) { page.showButtonRegisterDeregister(true); });
}
// Differs from open() in that the button is disabled after it has been shown.
Ref<DisplayObject> waiting() {
    return info("HEADS_UP", [](TourneyInfoView& page) {
        page.showButtonRegisterDeregister(false);
        page.setButtonRegisterDeregisterEnabled(false);
    });
}
// Here and in played() a label tells the state, and the button is not asked for.
Ref<DisplayObject> closed() {
    return info("DOUBLE", [](TourneyInfoView& page) {
        page.showTableStatusLabel(phrase("popups.tourneyInfo.tourney.registerFinish"));
    });
}
Ref<DisplayObject> played() {
    return info("TIME_LIMIT", [](TourneyInfoView& page) {
        page.showTableStatusLabel(phrase("popups.tourneyInfo.tourney.statusStart"));
    });
}

Ref<DisplayObject> players() {
    return window<TourneyPlayersView>([](TourneyPlayersView& page) {
        std::vector<Maybe<TourneyPlayer>> all;
        // Places 0 to 3 are passed as 0, the rest as they are. The balance grows from 0 to
        // 1'358'016, so short and long numbers meet short and long names.
        for (int place = 0; place < 12; ++place) {
            all.push_back(TourneyPlayer{.nickName = place % 3 ? "Wilhelmina of Montevideo" : "Ada",
                                        .tourneyBalance = 123'456.0 * place,
                                        .tourneyPlace = place < 4 ? 0 : place});
        }
        // A third entry without a player, which makes thirteen in all: the page has to cope with a
        // gap in the middle of the list.
        all.insert(all.begin() + 2, Maybe<TourneyPlayer>());
        page.setPlayers(all);
    });
}
Ref<DisplayObject> nobody() {
    return window<TourneyPlayersView>([](TourneyPlayersView& page) { page.setPlayers({}); });
}
Ref<DisplayObject> prizes() {
    return window<TourneyPrizesView>(
        [](TourneyPrizesView& page) { page.setModel(*tourneyOf(tourneyContract("CLASSIC"))); });
}
Ref<DisplayObject> tables() {
    // Just the value of this constant pointer is read in the lambda, so it needs no capture. It
    // serves as a table's name and as the window's title.
    constexpr const char* LONG_NAME = "Montevideo 2, the corner table of old friends";
    const auto fill = [](TourneyTablesView& page) {
        TourneyTables all;
        for (const char* name : {"Montevideo 1", LONG_NAME}) {
            // A fresh contract for each table. Both keep id 7 and differ in name alone.
            auto table = tourneyContract("CLASSIC");
            table.name = name;
            all.push_back(tourneyOf(table));
        }
        page.setTablesModel(all);
    };
    return window<TourneyTablesView>(fill, LONG_NAME);
}

Ref<DisplayObject> coming() {
    auto window = make<PopupTourneyComingView>();
    window->setTitle(phrase("popups.tourneyComing.title"));
    return inTheMiddle(window);
}
// Place and prize are template arguments because the list of pages takes functions without
// parameters: finish<3, 900> is one.
template <int place, int prize>
Ref<DisplayObject> finish() {
    auto window = make<PopupFinishSnGView>();
    const Ref<DisplayObject> all = inTheMiddle(window);
    // A first place with a prize of 1 goes in first. If the second model failed to replace
    // something, the page of the tenth, with no prize, would show it.
    window->setModel({.tourneyPosition = 1, .tourneyPrize = 1}); // the one before leaves no trace
    window->setModel({.tourneyPosition = place, .tourneyPrize = prize});
    return all;
}

// Each in another language: their words differ in length.
const bool isAdded = addPages([] {
    return std::vector<Page>{{"tourney-open", open, "en"},
                             {"tourney-registered", registered, "de"},
                             {"tourney-waiting", waiting, "ru"},
                             {"tourney-closed", closed, "fr"},
                             {"tourney-played", played, "es"},
                             {"tourney-players", players, "it"},
                             {"tourney-nobody", nobody, "tr"},
                             {"tourney-prizes", prizes, "ru"},
                             {"tourney-tables", tables, "de"},
                             {"tourney-coming", coming, "fr"},
                             {"tourney-first", finish<1, 1'234'567>, "en"},
                             {"tourney-second", finish<2, 50'000>, "es"},
                             {"tourney-third", finish<3, 900>, "tr"},
                             {"tourney-tenth", finish<10, 0>, "it"},
                             {"tourney-called-off", finish<0, 550>, "de"}};
});

} // namespace

} // namespace poker::gallery
