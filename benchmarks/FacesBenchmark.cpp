/*
 * Measures faces at the table in three ways: the main thread's time for a frame with nine seats,
 * the whole process's work while a camera is streamed to viewers, and the memory and sockets held
 * after many visits to video tables. The first uses made-up video sources and a thread clock, the
 * second a real media connection driven by the wall clock, the third a played program with its
 * server. In the latter two the loop must keep running, as pictures arrive through it.
 */
#include <benchmark/benchmark.h>

#include <filesystem>
#include <thread>

#include "AllocationCount.h"
#include "CpuTime.h"
#include "OpenWindows.h"
#include "Rounds.h"
#include "camera/TestCamera.h"
#include "foundation/events/ApplicationEvent.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "profile/VideoAvatar.h"
#include "support/MediaTalk.h"
#include "support/PlayedProgram.h"
#include "support/TestMark.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "tables/CashDealer.h"
#include "video/LiveStream.h"

namespace poker {
namespace {

struct Face final : Object, profile::IVideoSource {
    std::uint32_t decodedFrames() const override { return count; }
    const Bitmap& picture() const override { return bitmap; }
    // Raising this number is how a new picture is announced; the bitmap itself stays the same.
    std::uint32_t count = 1;
    Bitmap bitmap{Camera::WIDTH, Camera::HEIGHT};
};

// What a frame costs the main thread with nine seats: photos, or faces that move 15 times a second.
void nineSeatsInAFrame(benchmark::State& state) {
    OpenWindows screen;
    std::vector<Ref<Face>> faces;
    for (int i = 0; i < 9; ++i) {
        const auto seat = make<profile::VideoAvatar>();
        seat->setSize(47, 67);
        seat->moveTo(i * 70, 100);
        seat->setAvatarTexture(Texture::fromBitmap(Bitmap(100, 100)));
        // Without a stream the seat keeps its photo, and the list of faces stays empty.
        if (state.range(0)) seat->setStreamObject(faces.emplace_back(make<Face>()));
        seat->setShowLoadingBar(false);
        screen.stage->addChild(seat);
    }
    int frames = 0;
    for (auto _ : state) {
        // Each face gets a new picture every fourth frame, which is 15 a second at 60 frames. The
        // index staggers them: seats 0, 4 and 8 change in frame 0, seats 3 and 7 in frame 1.
        for (std::size_t i = 0; i < faces.size(); ++i)
            faces[i]->count += (frames + static_cast<int>(i)) % 4 == 0;
        ++frames;
        // Taken after the faces have moved on, so only the frame and its drawing count.
        const double start = cpuSeconds();
        screen.frame();
        screen.painter.drawStage(*screen.stage, 720, {0, 0, 1280, 720});
        state.SetIterationTime(cpuSeconds() - start);
    }
}
BENCHMARK(nineSeatsInAFrame)->ArgName("live")->Arg(0)->Arg(1)->UseManualTime()->Unit(benchmark::kMillisecond);

// A camera, and so many who see it, each over a connection of his own, in real time. The work is that of the
// whole process: camera, media server and viewers.
void cameraSeenByOthers(benchmark::State& state) {
    MediaTalk talk;
    talk.logs->threshold = LogLevel::ERROR;
    double last = secondsOf(CLOCK_MONOTONIC);
    // Runs the loop for so many seconds of real time and calls look after each step. The loop is
    // told the time that has really passed, in milliseconds: a step of 0.005 s advances it by 5.
    const auto play = [&](double seconds, const auto& look) {
        for (const double end = last + seconds; last < end; look()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(4)); // or the waiting would be work
            const double now = secondsOf(CLOCK_MONOTONIC);
            talk.loop.advance(1000 * (now - std::exchange(last, now)));
        }
    };
    talk.connect()->addStream(talk.publisher("face", make<TestCamera>(std::uint8_t{1})));
    std::vector<Ref<video::PlayStream>> viewers;
    for (int i = 0; i < state.range(0); ++i) {
        const auto line = talk.connect("viewer" + std::to_string(i));
        line->addStream(viewers.emplace_back(talk.player("face", i + 1)));
    }
    // Set anew, or the time spent on connecting would reach the loop as one leap.
    last = secondsOf(CLOCK_MONOTONIC);
    talk.bundle->playStreams();
    // Three seconds for the streams to get going before anything is measured.
    play(3, [] {});
    double work = 0;
    double age = 0;
    int pictures = 0;
    for (auto _ : state) {
        const double start = secondsOf(CLOCK_PROCESS_CPUTIME_ID);
        std::uint32_t seen = 0;
        play(5, [&] {
            const auto source = viewers.empty() ? nullptr : viewers[0]->streamRawData();
            // Leaves unless the first viewer has decoded something new. The exchange notes the
            // current count at the same time: with 7 seen and 8 decoded it goes on, and at the
            // next look 8 equals 8.
            if (!source || source->decodedFrames() == std::exchange(seen, source->decodedFrames())) return;
            if (const auto mark = readTestMark(source->picture())) {
                age += ageOf(*mark, Loop::current().wallTime());
                ++pictures;
            }
        });
        // CPU seconds per second of play: 1 s of work in 5 s adds 0.2, which is shown as 20% of a
        // core.
        work += (secondsOf(CLOCK_PROCESS_CPUTIME_ID) - start) / 5;
    }
    state.counters["% of a core"] = 100 * work / static_cast<double>(state.iterations());
    // Without viewers there are no pictures, and this average would divide by zero.
    if (pictures > 0) state.counters["ms from the camera"] = age / pictures;
}
BENCHMARK(cameraSeenByOthers)
    ->ArgName("viewers")
    ->Arg(0)
    ->Arg(1)
    ->Arg(9)
    ->Iterations(1)
    ->Unit(benchmark::kSecond);

// In and out of tables with faces: each time he leaves when he has seen one.
void memoryAfterVideoTables(benchmark::State& state) {
    PlayedProgram game{1};
    game.signIn();
    std::vector<int> ids;
    for (const auto& dealer : game.server->tables->cash())
        if (dealer->kind.isVideo && ids.size() < 2) ids.push_back(dealer->kind.id);
    const auto seesAFace = [&game] {
        return std::ranges::any_of(game.all<profile::VideoAvatar>(game.stage()),
                                   [](const auto* avatar) { return avatar->snapShot().has_value(); });
    };
    const auto current = game.get<game::CurrentGame>();
    int visits = 0;
    for (auto _ : state) {
        game.get<EventDispatcher>()->raise(table::EnterGameEvent::ENTER_GAME,
                                           table::EnterGameTablePayload::withTableID(ids.at(visits % 2)));
        if (!game.waitFor(seesAFace)) return state.SkipWithError("nobody is seen");
        game.get<EventDispatcher>()->raise(foundation::ApplicationEvent::LEAVE_GAME);
        if (!game.waitFor([&] { return !current->get(); })) return state.SkipWithError("he can't leave");
        game.pass(0.5); // the lobby comes
        // Measures after the tenth visit and after the last, so that growth in between shows. The
        // other visits go straight on.
        if (++visits != 10 && visits != state.max_iterations) continue;
        state.PauseTiming();
        game.pass(15); // answers and time-outs come to their end
        const std::string after = " after " + std::to_string(visits);
        state.counters["MB" + after] = static_cast<double>(bytesInUse()) / 1e6;
        state.counters["sockets" + after] = static_cast<double>(
            std::ranges::count_if(std::filesystem::directory_iterator("/proc/self/fd"), [](const auto& file) {
                // With an error code, a descriptor that can't be read gives an empty path instead
                // of an exception, and isn't counted.
                std::error_code isClosed;
                // On Linux the link of an open socket reads "socket:" and a number in brackets.
                return std::filesystem::read_symlink(file, isClosed).string().starts_with("socket:");
            }));
        state.ResumeTiming();
    }
}
BENCHMARK(memoryAfterVideoTables)->Iterations(rounds(500))->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
} // namespace poker
