#include "game/view/seats/VideoPlaceViewMediator.h"

#include "foundation/events/ApplicationEvent.h"
#include "game/view/seats/VideoPlaceView.h"
#include "popup/PopupManager.h"
#include "profile/VideoFrame.h"
#include "video/ITableVideoService.h"
#include "video/StreamSignals.h"

namespace poker::game {

using popup::PopupEvent;
using video::VideoStream;

void VideoPlaceViewMediator::initialize() {
    const auto pause = [this] { view->setPauseVideo(popups->popupsCount() > 0); };
    popups->listen(PopupEvent::OPEN, this, pause);
    popups->listen(PopupEvent::CLOSE, this, pause);
    pause();
    BasePlaceViewMediator::initialize();
}

void VideoPlaceViewMediator::addCreatePokerGameListener() {
    rememberedEvents->listen(foundation::ApplicationEvent::CREATE_GAME, this,
                             &VideoPlaceViewMediator::onCreatePokerGameHandler);
}

int VideoPlaceViewMediator::index() const {
    return view->index();
}

void VideoPlaceViewMediator::initPokerGameModel() {
    const auto wait = bind(this, [this](VideoStream& stream) {
        if (stream.index() == index()) awaitStream();
    });
    video::StreamSignals& streams = video->streamSignals();
    streams.start.add(wait);
    streams.stop.add(wait);
    streams.error.add(wait);
    streams.play.add(bind(this, [this](VideoStream& stream) {
        if (stream.index() == index()) play(stream);
    }));
    streams.removed.add(bind(this, [this](int seat, const Text&) {
        if (seat == index()) view->clearStream();
    }));
}

void VideoPlaceViewMediator::play(VideoStream& stream) {
    view->showStream(stream.streamRawData());
    view->hideLoadingBar();
}

// No loading bar for a player who is away: he sends no pictures.
void VideoPlaceViewMediator::awaitStream() {
    view->clearStream();
    if (!player_) return;
    player_->isAway() ? view->hideLoadingBar() : view->showLoadingBar();
}

void VideoPlaceViewMediator::initPlayer() {
    playerEvents_.listen(*player_, PokerPlayerEvent::UPDATE_AWAY_STATUS, [this] {
        if (player_->isAway()) view->hideLoadingBar(); // also when none has come yet
    });
    const Ref<VideoStream> stream = video->getStreamByIndex(index());
    if (stream && stream->isPlay()) return play(*stream); // it was faster than the news of him
    awaitStream();
}

void VideoPlaceViewMediator::clearPlayer() {
    BasePlaceViewMediator::clearPlayer();
    view->clearStream();
    view->hideLoadingBar();
}

} // namespace poker::game
