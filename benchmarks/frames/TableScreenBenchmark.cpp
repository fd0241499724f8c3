#include "GalleryTheme.h"
#include "ProgramWindow.h"
#include "game/view/seats/PlaceView.h"
#include "hands/SimulatedScene.h"
#include "support/Seen.h"

namespace poker {
namespace {

// The whole screen of a full table.
struct TableScreen : ProgramWindow {
    TableScreen() {
        gallery::dressTheControls(2, false);
        stage().addChild(make<gallery::SimulatedScene>(application::SimulateGameVO{.pokerType = "HOLDEM",
                                                                                   .placeType = 9,
                                                                                   .tableName = "Barcelona",
                                                                                   .betAmount = 1200,
                                                                                   .potAmount = 34'500}));
        frame();
    }
    ~TableScreen() { stage().removeChildren(); }
};

// Nothing moves, and yet all of it is drawn.
void tableAtRest(benchmark::State& state) {
    TableScreen table;
    for (auto _ : state)
        table.wholeFrame();
    table.count(state);
}
FRAME_BENCHMARK(tableAtRest);

// Everybody gets cards, again and again, and what has changed is drawn.
void tableWhileCardsFly(benchmark::State& state) {
    constexpr int FLIGHT = 30; // frames
    TableScreen table;
    const auto seats = seen<game::PlaceView>(table.stage());
    int frames = 0;
    for (auto _ : state) {
        if (frames++ % FLIGHT == 0) {
            for (const auto& seat : seats) {
                seat->pocket().clear();
                seat->pocket().take(-1, 0, true);
                seat->pocket().take(-1, 0.05, true);
            }
        }
        table.frame();
    }
    table.count(state);
}
FRAME_BENCHMARK(tableWhileCardsFly);

} // namespace
} // namespace poker
