#pragma once

#include "game/view/seats/BasePlaceViewMediator.h"

namespace poker::popup {
class PopupManager;
}
namespace poker::video {
class ITableVideoService;
class VideoStream;
} // namespace poker::video

namespace poker::game {

class IVideoPlaceView;

// Shows the stream of a seat, or that it is on its way. Pictures stand still behind a window.
class VideoPlaceViewMediator : public BasePlaceViewMediator {
public:
    void initialize() override;

protected:
    void addCreatePokerGameListener() override;
    int index() const override;
    void initPokerGameModel() override;
    void initPlayer() override;
    void clearPlayer() override;

private:
    void play(video::VideoStream& stream);
    void awaitStream();

    Inject<IVideoPlaceView> view;
    Inject<popup::PopupManager> popups;
    Inject<video::ITableVideoService> video;
};

} // namespace poker::game
