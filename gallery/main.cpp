/*
 * Shows the gallery's pages in a window, or writes pages, recorded hands or a film to files, as
 * the command line asks. Options are first taken out of the arguments wherever they stand; what
 * remains is read by position. Pictures of pages are made on a clock that advances only by
 * explicit steps, so the animations don't depend on the speed of the machine. Both page modes
 * dress the controls for a pixel density and set the shared stage width before they open a page.
 */
#include <poll.h>

#include <algorithm>
#include <chrono>
#include <cstdio>

#include "GalleryTheme.h"
#include "HandPages.h"
#include "Pages.h"
#include "Program.h"
#include "controls/View.h"
#include "display/Animator.h"
#include "display/GpuContext.h"
#include "display/Painter.h"
#include "display/Png.h"
#include "kit/Screen.h"
#include "kit/ToolTips.h"
#include "runtime/WindowStage.h"

using namespace poker;

namespace {

// Loading takes real time, so the limit is measured on the steady clock and not on that of the
// loop. After 20 seconds it returns without an error, and the page is drawn with what has arrived.
void awaitPictures(GpuStage& stage) {
    const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    do {
        ValidationQueue::get().validateAll();
        Loop::current().step();
    } while (!gallery::hasPictures(stage) && std::chrono::steady_clock::now() < latest);
}

// Frame after frame of every page, on a clock that moves by hand.
void writePictures(const std::string& folder, const std::string& start, bool isInBrowser,
                   const std::vector<std::pair<int, int>>& screens) {
    struct Stepped final : Clock {
        double now() const override { return time; }
        double wallTime() const override { return 0; }
        // Ignores the wanted timeout and waits at most one real millisecond: the stepped time
        // stands still during a wait, yet descriptors still get a chance to become ready.
        int poll(pollfd* descriptors, std::size_t count, double) override {
            return ::poll(descriptors, count, 1);
        }
        double time = 0;
    };
    const auto clock = make<Stepped>();
    // Declared before the GPU, painter and animator, and so destroyed after them.
    Loop loop(clock);
    const HiddenGpu gpu;
    Painter painter;
    const auto animator = make<Animator>();
    // Moves the time and the animations only; the loop is turned in awaitPictures.
    const auto pass = [&](double milliseconds) {
        clock->time += milliseconds;
        animator->advance();
    };
    for (const auto& [width, height] : screens) {
        // The stage is always 384 high and its width follows the screen: 1280x720 gives scale
        // 1.875, pack 2 and a width of 683; 2436x1125 gives about 2.93, pack 3 and 832.
        const double scale = height / 384.0;
        const int pack = static_cast<int>(std::ceil(scale));
        for (const gallery::Page& page : gallery::pages(gallery::dressTheControls(pack, isInBrowser))) {
            // An empty start matches every name. Pages of hands are left out even if the start
            // asks for them.
            if (!page.name.starts_with(start) || page.name.starts_with("hand-")) continue;
            const auto stage = make<GpuStage>(static_cast<int>(std::ceil(width / scale)), 384);
            stage->setColor(0x0C282B);
            stage->setPixels(width, height);
            // Set before the page is opened, because scenes such as TableScene read it while they
            // are built.
            controls::StageSize::width = stage->stageWidth();
            stage->addChild(page.open(*stage));
            pass(1000); // what fades in has done so
            awaitPictures(*stage);
            pass(1000);
            // Moving pages get twelve frames, 100 ms apart, but only at pack 2: "menu-720-0.png"
            // to "menu-720-11.png". Others get one file without a frame number, such as
            // "menu-384.png".
            const int frames = pack == 2 && (page.name == "pictures" || page.name.starts_with("movements") ||
                                             page.name == "menu")
                                   ? 12
                                   : 1;
            for (int frame = 0; frame < frames; ++frame) {
                // Repeated because laying out one part can make another invalid again.
                for (int i = 0; i < 3; ++i)
                    ValidationQueue::get().validateAll();
                const std::string number = frames > 1 ? "-" + std::to_string(frame) : "";
                const std::string file =
                    folder + "/" + page.name + "-" + std::to_string(height) + number + ".png";
                writePng(file, painter.toBitmap(*stage, width, height));
                pass(100);
            }
            stage->removeChildren();
        }
    }
}

void showWindow(std::size_t number, bool isInBrowser) {
    Loop loop;
    const auto window = make<WindowStage>("Gallery", 1366, 768, false);
    const auto screen = make<Screen>(window, window->window());
    const std::vector<gallery::Page> pages = gallery::pages(gallery::dressTheControls(2, isInBrowser));
    // The handlers here refer to locals of this function, which live until loop.run() returns.
    window->listen(StageEvent::RESIZE, unowned([&] { screen->fit(window->width(), window->height()); }));
    const auto toolTips = make<ToolTips>(screen->stage());
    screen->stage().setColor(0x0C282B);
    // The old page goes before the new one is opened. The width is read anew each time, as the
    // window may have been resized since; the remainder leads from the last page back to the
    // first.
    const auto show = [&] {
        screen->stage().removeChildren();
        controls::StageSize::width = screen->stage().stageWidth();
        screen->stage().addChild(pages[number % pages.size()].open(screen->stage()));
    };
    show();
    window->listen(KeyEvent::KEY_DOWN, unowned([&](KeyEvent& event) {
                       if (event.key != Key::TAB) return;
                       ++number;
                       show();
                   }));
    window->listen(StageEvent::CLOSE, unowned([&] { loop.quit(); }));
    loop.run();
}

} // namespace

// gallery [--browser] [NUMBER]            a window; the tab key turns the page
// gallery [--browser] --png DIR [START]   pictures of all pages whose names start so, on three screens
//                                         or on --screen 1024x768
// gallery [--browser] [--screen 1280x720] [--language en] [--edition 2] --hands DIR [START]
//                                         pictures of recorded hands, from stage to stage
// gallery … --film FILE.mp4 HAND          a whole hand
// With --notch, all of it as on a phone whose screen has one.
int main(int argc, char** argv) {
    std::vector<std::string> arguments(argv + 1, argv + argc);
    gallery::Filming filming{.isInBrowser = std::erase(arguments, "--browser") > 0};
    if (std::erase(arguments, "--notch") > 0) controls::StageSize::sideIndent = 16; // of a phone
    // Returns the value after the name and removes both, so that the positions of the other
    // arguments close up. A name that comes last, without a value, yields the default and stays in
    // the list.
    const auto option = [&](const char* name, const std::string& otherwise) {
        const auto found = std::ranges::find(arguments, name);
        if (found == arguments.end() || found + 1 == arguments.end()) return otherwise;
        // Copied before the erasure, which moves later arguments into its place.
        const std::string value = found[1];
        arguments.erase(found, found + 2);
        return value;
    };
    const std::string screen = option("--screen", "");
    std::vector<std::pair<int, int>> screens{{683, 384}, {1280, 720}, {2436, 1125}};
    // Only when both numbers are read does this one screen replace the three; the size then also
    // applies to hands and films.
    if (std::sscanf(screen.c_str(), "%dx%d", &filming.width, &filming.height) == 2)
        screens = {{filming.width, filming.height}};
    filming.language = option("--language", "en");
    filming.edition = std::stoi(option("--edition", "2"));
    // Pads with empty strings, so that the three positions below can be read even without
    // arguments; a missing START thus means all pages.
    arguments.resize(3);
    try {
        if (arguments[0] == "--png") {
            writePictures(arguments[1], arguments[2], filming.isInBrowser, screens);
        } else if (arguments[0] == "--hands") {
            gallery::writeHands(arguments[1], arguments[2], filming);
        } else if (arguments[0] == "--film") {
            gallery::writeFilm(arguments[1], arguments[2], filming);
        } else {
            // No number, or text that isn't one, gives 0 and so the first page.
            showWindow(static_cast<std::size_t>(std::atoi(arguments[0].c_str())), filming.isInBrowser);
        }
    } catch (const Error& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
