#include <gtest/gtest.h>

#include "foundation/events/ApplicationEvent.h"
#include "game/view/seats/VideoPlaceView.h"
#include "game/view/seats/VideoPlaceViewMediator.h"
#include "popup/AbstractPopup.h"
#include "profile/VideoFrame.h"
#include "support/FiveSeats.h"
#include "support/TestWindows.h"
#include "video/ITableVideoService.h"
#include "video/StreamSignals.h"

namespace poker::game {
namespace {

struct Picture final : Object, profile::IVideoSource {
    std::uint32_t decodedFrames() const override { return 1; }
    const Bitmap& picture() const override { return bitmap; }
    Bitmap bitmap{4, 4};
};

struct Stream final : video::VideoStream {
    explicit Stream(int index) : VideoStream({.index = index}) {}
    void play() override { isPlay_ = true; }
    Ref<profile::IVideoSource> streamRawData() const override { return camera; }
    Ref<Picture> camera = make<Picture>();
};

struct Streams final : Object, video::ITableVideoService {
    video::StreamSignals& streamSignals() override { return signals; }
    void prepare(const Ref<PokerGameModel>&, const Ref<video::IStreamsBehaviourService>&) override {}
    void getAllStreams() override {}
    Ref<video::VideoStream> getStreamByIndex(int index) const override {
        return index == stream->index() ? stream : Ref<video::VideoStream>();
    }
    void stopDelayedCheckCameraRestore() override {}
    void destroy() override {}
    video::StreamSignals signals;
    Ref<Stream> stream = make<Stream>(1);
};

struct Seat final : Object, IVideoPlaceView {
    int index() const override { return 1; }
    void setPauseVideo(bool isPaused) override { pause = isPaused ? " paused" : ""; }
    void showLoadingBar() override { bar = " loading"; }
    void hideLoadingBar() override { bar = ""; }
    void showStream(const Ref<profile::IVideoSource>& stream) override { isShown = stream != nullptr; }
    void clearStream() override { isShown = false; }
    std::string text() const { return (isShown ? "video" : "photo") + bar + pause; }
    std::string bar, pause;
    bool isShown = false;
};

template <int id>
struct Window : popup::AbstractPopup {
    Window() { setSize(20, 10); }
};

// The second seat of a table with web-cams, and what it shows.
struct VideoSeat : testing::Test {
    VideoSeat() {
        test.injector().map<video::ITableVideoService>().toValue(video);
        test.injector().map<IVideoPlaceView>().toValue(seat);
        openFiveSeats(*game, *test.get<IGameObjectDescriptor>());
    }
    ~VideoSeat() override { game->destroy(); }
    void start() {
        mediator = test.injector().create<VideoPlaceViewMediator>();
        mediator->initialize();
        test.bus().raise(foundation::ApplicationEvent::CREATE_GAME, game);
    }
    void player(const std::string& guid, unsigned status = PokerPlayerStatus::ACTIVE) {
        tell(*game,
             {.guid = guid, .balance = 1000, .action = 7, .status = status, .index = 1, .playerCards = {}});
    }
    void play(Stream& stream) {
        stream.play();
        video->signals.play.dispatch(stream);
    }

    TestWindows test;
    Ref<Streams> video = make<Streams>();
    Ref<Seat> seat = make<Seat>();
    Ref<PokerGameModel> game = test.injector().create<PokerGameModel>();
    Ref<VideoPlaceViewMediator> mediator;
};

TEST_F(VideoSeat, ShowsItsPlayerAsSoonAsHisCameraDoes) {
    start();
    EXPECT_EQ(seat->text(), "photo");
    player("anna");
    EXPECT_EQ(seat->text(), "photo loading");
    play(*make<Stream>(2));
    EXPECT_EQ(seat->text(), "photo loading") << "it is a neighbour's";
    Stream& stream = *video->stream;
    play(stream);
    EXPECT_EQ(seat->text(), "video");
    video->signals.error.dispatch(stream, *make<foundation::DataError>(1));
    EXPECT_EQ(seat->text(), "photo loading");
    player("anna", PokerPlayerStatus::AWAY);
    video->signals.stop.dispatch(stream);
    EXPECT_EQ(seat->text(), "photo");
    play(stream);
    player("");
    EXPECT_EQ(seat->text(), "photo");
    video->signals.start.dispatch(stream);
    EXPECT_EQ(seat->text(), "photo") << "nobody sits there";
    player("bob");
    EXPECT_EQ(seat->text(), "video") << "his camera was faster than the news of him";
    video->signals.removed.dispatch(1, "bob");
    EXPECT_EQ(seat->text(), "photo");
}

TEST_F(VideoSeat, StandsStillBehindWindows) {
    test.popups->showPopup<Window<0>>();
    start();
    EXPECT_EQ(seat->text(), "photo paused");
    test.popups->showPopup<Window<1>>();
    test.popups->closeByClass<Window<0>>();
    EXPECT_EQ(seat->text(), "photo paused");
    test.popups->closeByClass<Window<1>>();
    EXPECT_EQ(seat->text(), "photo");
}

} // namespace
} // namespace poker::game
