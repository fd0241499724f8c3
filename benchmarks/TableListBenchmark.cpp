#include <benchmark/benchmark.h>

#include "assets/AssetUtil.h"
#include "display/GpuContext.h"
#include "display/GpuStage.h"
#include "display/Painter.h"
#include "display/Png.h"
#include "mvc/MediatorMap.h"
#include "popup/CloseViewManager.h"
#include "popup/PopupManager.h"
#include "popup/PopupRootContainer.h"
#include "popup/Windows.h"
#include "runtime/Files.h"
#include "runtime/ProgramFiles.h"
#include "support/TestPlayer.h"
#include "support/TestStage.h"
#include "table/RoomType.h"
#include "theme/PokerTheme.h"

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
struct TableList {
    TableList() {
        test.logs->threshold = LogLevel::ERROR;
        table::RoomType::SMALL.minBet = 50;
        auto& pictures = *assets::AssetUtil::getInstance();
        const auto sheet = [](const std::string& pack) {
            return Texture::fromBitmap(readPng(pack + ".png"), 2);
        };
        pictures.setScaleFactor(2);
        const std::string main = programFile("packs/texture/2x/main").string();
        pictures.addTextureAtlas("main", sheet(main), *readFile(main + ".xml"));
        for (const std::string font : {"semibold_letters", "bold_condensed_shadow"}) {
            const std::string pack = programFile("packs/font/2x/" + font).string();
            pictures.addBitmapFont(font, sheet(pack), *readFile(pack + ".fnt"));
        }
        theme.initialize();
        theme.initializeControls(pictures, *test.get<foundation::Looks>());

        test.injector().map<popup::CloseViewManager>().toValue(make<popup::CloseViewManager>(*native));
        const auto mediators = test.get<MediatorMap>();
        stage->objectAdded.add(bind(mediators.get(), &MediatorMap::mediate));
        stage->objectRemoved.add(bind(mediators.get(), &MediatorMap::unmediate));
        stage->addChild(layer);
        popups = test.get<popup::PopupManager>();
        popups->setRoot(layer);
        test.holdBalances(R"({"0":5000})");
        for (int id = 1; id <= TABLES; ++id)
            answer += (id > 1 ? "," : R"({"tables":[)") + record(id, id % 10);
        answer += "]}";
    }
    ~TableList() { popups->closeAll(true); }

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

    TestPlayer test;
    HiddenGpu gpu;
    Painter painter;
    theme::PokerMobileTheme theme;
    Ref<TestStage> native = make<TestStage>();
    Ref<GpuStage> stage = make<GpuStage>(683, 384);
    Ref<popup::PopupRootContainer> layer = make<popup::PopupRootContainer>();
    Ref<popup::PopupManager> popups;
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
