/*
 * Renders recorded hands as gallery pages, as still pictures or as a film. A Projector sets up the
 * theme, a hidden GPU and a stage for one hand and moves its own clock by a thirtieth of a second
 * per frame, so the timing doesn't depend on how fast frames are drawn. writeHands takes a picture
 * whenever the table reports rest; writeFilm sends each frame through a pipe to ffmpeg by way of
 * Encoder. Both go on until the table is over.
 */
#include "HandPages.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdio>

#include "GalleryTheme.h"
#include "Pages.h"
#include "controls/View.h"
#include "display/Animator.h"
#include "display/GpuContext.h"
#include "display/Painter.h"
#include "display/Png.h"
#include "hands/PlayedTable.h"
#include "support/Flavour.h"
#include "support/TestLoop.h"

// Hands that play by themselves, on the whole screen.
namespace poker::gallery {

namespace {

class PlayedPage final : public StageGroup {
public:
    PlayedPage(GpuStage& stage, const RecordedHand& hand) : table(make<PlayedTable>(stage, hand)) {
        addChild(table->screen);
    }
    Ref<PlayedTable> table;
};

const bool isAdded = addPages([] {
    // The pages keep a reference to their hand, so the list of hands has to outlive them.
    std::vector<Page> all;
    for (const RecordedHand& hand : recordedHands())
        all.push_back(
            {"hand-" + hand.name, [&hand](GpuStage& stage) { return make<PlayedPage>(stage, hand); }});
    return all;
});

// Frame after frame of a hand, on a clock that moves by hand.
class Projector {
public:
    Projector(const RecordedHand& hand, const Filming& filming)
        : flavour_(filming.edition), width_(filming.width), height_(filming.height) {
        // At 720 pixels and the stage's height of 384 the scale is 1.875: the stage is 683 units
        // wide, rounded up from 682.67, and the pictures are those of scale 2.
        const double scale = height_ / controls::StageSize::height;
        controls::StageSize::width = std::ceil(width_ / scale);
        dressTheControls(std::min(3, static_cast<int>(std::ceil(scale))), filming.isInBrowser);
        speak(filming.language);
        stage_ = make<GpuStage>(static_cast<int>(controls::StageSize::width), 384);
        stage_->setPixels(width_, height_);
        page_ = make<PlayedPage>(*stage_, hand);
        stage_->addChild(page_);
    }
    ~Projector() { stage_->removeChildren(); }

    PlayedTable& table() { return *page_->table; }
    void frame() {
        loop_.advance(1000.0 / 30);
        for (const std::string& error : std::exchange(loop_.uncaught, {}))
            std::fprintf(stderr, "Uncaught %s\n", error.c_str());
        animator_.advance();
        // Validating one view can invalidate another; three rounds let such changes settle before
        // the picture is taken.
        for (int i = 0; i < 3; ++i)
            ValidationQueue::get().validateAll();
    }
    Bitmap picture() { return painter_.toBitmap(*stage_, width_, height_); }

private:
    // Members are destroyed in reverse order, so the page and the stage go before the painter, the
    // GPU, the animator and the loop that they run on.
    TestLoop loop_;
    Animator animator_;
    Flavour flavour_;
    HiddenGpu gpu_;
    Painter painter_;
    int width_;
    int height_;
    Ref<GpuStage> stage_;
    Ref<PlayedPage> page_;
};

// The program ffmpeg, which makes a film of the pictures that it reads.
class Encoder {
public:
    Encoder(const std::string& file, const Filming& filming) {
        const std::string size = std::to_string(filming.width) + "x" + std::to_string(filming.height);
        // Raw frames have no header, so their format, size and rate are told here; "-" is standard
        // input.
        std::vector<std::string> command{
            "ffmpeg", "-loglevel", "error", "-y", "-f", "rawvideo", "-pix_fmt", "rgba",        "-r",
            "30",     "-s",        size,    "-i", "-",  "-pix_fmt", "yuv420p",  "file:" + file};
        std::vector<char*> arguments;
        for (std::string& argument : command)
            arguments.push_back(argument.data());
        arguments.push_back(nullptr);
        std::signal(SIGPIPE, SIG_IGN); // when it fails, its end says so
        int ends[2];
        // Both ends close when ffmpeg starts, except for the copy made as its input. If it held a
        // write end itself, it would never see the end of the film.
        if (pipe2(ends, O_CLOEXEC) != 0) throw Error("There is no pipe for the film");
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, ends[0], STDIN_FILENO);
        const int error = posix_spawnp(&process_, arguments[0], &actions, nullptr, arguments.data(), environ);
        posix_spawn_file_actions_destroy(&actions);
        // With this copy open, writing to an ffmpeg that has ended would block on a full pipe
        // instead of failing.
        close(ends[0]);
        pictures_ = fdopen(ends[1], "w");
        if (error == 0) return;
        // The destructor doesn't run when a constructor throws, so the pipe is closed here.
        std::fclose(pictures_);
        throw Error("ffmpeg doesn't start");
    }
    ~Encoder() { end(); }
    Encoder(const Encoder&) = delete;
    Encoder& operator=(const Encoder&) = delete;

    void add(const Bitmap& picture) {
        // Frames are told apart by their bytes alone: 1280 x 720 x 4 makes 3'686'400 for each.
        std::fwrite(picture.pixels.data(), 1, picture.pixels.size(), pictures_);
    }
    // Whether the film is whole.
    bool end() {
        // A second call, such as the destructor's, does nothing and returns false, so only the
        // first result counts.
        if (!pictures_) return false;
        // Closing flushes the last frame and ends ffmpeg's input; waiting before that would last
        // forever.
        std::fclose(std::exchange(pictures_, nullptr));
        int status = -1;
        waitpid(process_, &status, 0);
        return status == 0;
    }

private:
    pid_t process_ = 0;
    FILE* pictures_ = nullptr;
};

} // namespace

void writeHands(const std::string& folder, const std::string& start, const Filming& filming) {
    for (const RecordedHand& hand : recordedHands()) {
        if (!hand.name.starts_with(start)) continue;
        Projector projector(hand, filming);
        int number = 0;
        projector.table().rested.add(unowned([&] {
            char name[16];
            // The number goes up before it is written, so each hand starts at -01.
            std::snprintf(name, sizeof name, "-%02d", ++number);
            writePng(folder + "/" + hand.name + name + ".png", projector.picture());
        }));
        while (!projector.table().isOver())
            projector.frame();
    }
}

void writeFilm(const std::string& file, const std::string& name, const Filming& filming) {
    const auto& hands = recordedHands();
    const auto hand = std::ranges::find(hands, name, &RecordedHand::name);
    if (hand == hands.end()) throw Error("No hand is called " + name);
    Projector projector(*hand, filming);
    Encoder film(file, filming);
    while (!projector.table().isOver()) {
        projector.frame();
        film.add(projector.picture());
    }
    if (!film.end()) throw Error("The film " + file + " can't be written");
}

} // namespace poker::gallery
