#include "game/view/seats/VideoPlaceView.h"

#include "profile/VideoAvatar.h"

namespace poker::game {

VideoPlaceView::VideoPlaceView(int index, const MetaTable& layout, Layers layers)
    : PlaceView(index, layout, std::move(layers), make<profile::VideoAvatar>()) {}

void VideoPlaceView::setPauseVideo(bool isPaused) {
    video().setPause(isPaused);
}
void VideoPlaceView::showLoadingBar() {
    video().setShowLoadingBar(true);
}
void VideoPlaceView::hideLoadingBar() {
    video().setShowLoadingBar(false);
}
void VideoPlaceView::showStream(const Ref<profile::IVideoSource>& stream) {
    video().setStreamObject(stream);
}
void VideoPlaceView::clearStream() {
    video().setStreamObject(nullptr);
}

profile::VideoAvatar& VideoPlaceView::video() const {
    return dynamic_cast<profile::VideoAvatar&>(avatar());
}

} // namespace poker::game
