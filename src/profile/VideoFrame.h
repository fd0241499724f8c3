#pragma once

#include "display/Animator.h"
#include "display/Bitmap.h"
#include "display/Image.h"
#include "kit/Control.h"

namespace poker::profile {

// What a camera sees, or a stream brings.
class IVideoSource {
public:
    virtual ~IVideoSource() = default;
    // How many pictures there were: another number is another picture.
    virtual std::uint32_t decodedFrames() const = 0;
    // The newest; without pixels until there is one.
    virtual const Bitmap& picture() const = 0;
};

// Shows live pictures. They cover it.
class VideoFrame : public Styled<VideoFrame, Control> {
public:
    // None clears the frame.
    void setStreamObject(const Ref<IVideoSource>& source);
    // The last picture stays.
    void setPause(bool isPaused) { setProperty(isPaused_, isPaused); }
    // The shape that pictures are cut to. Without one, only pictures larger than the frame are cut, to the
    // default shape.
    void setMaskVideo(Ref<Texture> shape) { setStyle(shape_, std::move(shape)); }
    // The picture of now; none without one.
    Maybe<Bitmap> snapShot() const;

protected:
    void draw() override;
    void onAddedToStage() override;
    void onRemovedFromStage() override;

private:
    struct Pixels;
    void follow();
    void copyPicture();
    void layOutPicture();

    Ref<IVideoSource> source_;
    bool isPaused_ = false;
    Style<Ref<Texture>> shape_;
    std::uint32_t copied_ = 0; // the number of the picture that shows
    Ref<Pixels> pixels_;
    Ref<Image> picture_;
    Ref<Tween> following_;
};

} // namespace poker::profile
