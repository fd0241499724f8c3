/*
 * Times the loading of the main sheets and fonts at scales 1, 2 and 3 through the
 * ResourceManager's queue, until its callback reports the end. Afterwards, outside the measured
 * time, it reads the same sheets again to work out how much texture memory they need.
 */
#include <benchmark/benchmark.h>

#include "assets/AssetUtil.h"
#include "display/Png.h"
#include "runtime/ProgramFiles.h"
#include "support/TestLoop.h"

namespace poker::assets {
namespace {

// What the start waits for: the main pictures and letters, from files to textures. Argument: the scale.
void loadMainPictures(benchmark::State& state) {
    const std::string folder = std::to_string(state.range(0)) + "x/";
    const std::pair<std::string, std::string> packs[] = {
        {"texture/" + folder + "main", "xml"},
        {"texture/" + folder + "market", "xml"},
        {"font/" + folder + "semibold_letters", "fnt"},
        {"font/" + folder + "bold_condensed_shadow", "fnt"},
    };
    TestLoop test;
    for (auto _ : state) {
        // A new manager for each iteration, so none finds the pictures of the last one.
        const auto assets = make<ResourceManager>();
        assets->setScaleFactor(static_cast<double>(state.range(0)));
        for (const auto& [path, description] : packs) {
            const std::string file = programFile("packs/" + path).string();
            // The last part of the path names the pair: "texture/2x/main" is queued as "main" for
            // the picture and "main_xml" for its description.
            const std::string name = path.substr(path.rfind('/') + 1);
            assets->enqueue(name, file + ".png");
            assets->enqueue(name + "_" + description, file + "." + description);
        }
        bool isComplete = false;
        assets->loadQueue(Callback<ResourceManager&>(unowned([&] { isComplete = true; })));
        while (!isComplete)
            test.settle();
    }
    double bytes = 0;
    for (const auto& [path, description] : packs) {
        const Bitmap sheet = readPng(programFile("packs/" + path + ".png").string());
        // Four bytes for each pixel: a sheet of 2048 by 2048 counts 16.8 MB.
        bytes += 4.0 * sheet.width * sheet.height;
    }
    state.counters["MB on the GPU"] = bytes / 1e6;
}
BENCHMARK(loadMainPictures)->Arg(1)->Arg(2)->Arg(3)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
} // namespace poker::assets
