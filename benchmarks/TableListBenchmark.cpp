#include <benchmark/benchmark.h>

#include "OpenWindows.h"
#include "popup/Windows.h"
#include "table/RoomType.h"

namespace poker {
namespace {

constexpr int TABLES = 50;

std::string record(int id, int users) {
    return R"({"id":)" + std::to_string(id) + R"(,"name":"Reykjavik )" + std::to_string(id) +
           R"(","minBlind":50,"minDeposit":2000,"pokerType":"HOLDEM","gameType":"REGULAR","placesCount":9,)"
           R"("fast":true,"video":true,"averageStack":123456,"usersCount":)" +
           std::to_string(users) + "}";
}

// The list over an empty lobby, as the program dresses it.
struct TableList : OpenWindows {
    TableList() {
        table::RoomType::SMALL.minBet = 50;
        test.holdBalances(R"({"0":5000})");
        for (int id = 1; id <= TABLES; ++id)
            answer += (id > 1 ? "," : R"({"tables":[)") + record(id, id % 10);
        answer += "]}";
    }

    void open() {
        test.get<popup::Window<popup::TableListOpening>>()->open({.room = &table::RoomType::SMALL});
        test.loop.settle();
        frame();
    }
    void load() {
        test.game.answer(answer);
        test.loop.settle();
    }
    void frame() {
        ValidationQueue::get().validateAll();
        painter.drawStage(*stage, 720, {0, 0, 1280, 720});
    }

    std::string answer;
};

// From the server's answer to the first picture with its tables.
void firstPictureOfAList(benchmark::State& state) {
    TableList list;
    for (auto _ : state) {
        state.PauseTiming();
        list.popups->closeAll(state.range(0) != 0);
        list.open();
        state.ResumeTiming();
        list.load();
        list.frame();
    }
}
// Argument: whether the window is made anew, as for the first opening.
BENCHMARK(firstPictureOfAList)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

// The program's own work for a frame, 60 times a second. Argument: how many updates of its tables come in a
// second.
void frameOfAList(benchmark::State& state) {
    TableList list;
    list.open();
    list.load();
    list.frame();
    int frames = 0;
    int updates = 0;
    for (auto _ : state) {
        for (++frames; updates < frames * state.range(0) / 60; ++updates)
            list.test.game.push(2, R"({"table":)" + record(updates % TABLES + 1, updates % 9) + "}",
                                "HOLDEM_REGULAR_SMALL");
        ValidationQueue::get().validateAll();
        list.painter.collect(*list.stage);
    }
}
BENCHMARK(frameOfAList)->Arg(0)->Arg(100)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace poker
