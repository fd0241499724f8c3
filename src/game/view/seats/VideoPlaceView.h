#pragma once

#include "game/view/seats/PlaceView.h"

namespace poker::profile {
class IVideoSource;
class VideoAvatar;
} // namespace poker::profile

namespace poker::game {

// A seat whose player can be seen live.
class IVideoPlaceView {
public:
    virtual ~IVideoPlaceView() = default;
    virtual int index() const = 0;
    // The last picture stays.
    virtual void setPauseVideo(bool isPaused) = 0;
    virtual void showLoadingBar() = 0;
    virtual void hideLoadingBar() = 0;
    virtual void showStream(const Ref<profile::IVideoSource>& stream) = 0;
    virtual void clearStream() = 0;
};

// The seat of a table with web-cams. Without a stream it shows the player's photo, as any other.
class VideoPlaceView final : public PlaceView, public IVideoPlaceView {
public:
    VideoPlaceView(int index, const MetaTable& layout, Layers layers);

    int index() const override { return PlaceView::index(); }
    void setPauseVideo(bool isPaused) override;
    void showLoadingBar() override;
    void hideLoadingBar() override;
    void showStream(const Ref<profile::IVideoSource>& stream) override;
    void clearStream() override;

private:
    profile::VideoAvatar& video() const;
};

} // namespace poker::game
