#pragma once

#include "camera/Camera.h"
#include "kernel/Loop.h"
#include "profile/VideoFrame.h"
#include "rtmp/Connection.h"

namespace poker::video {

// Pictures on a media connection, coming or going. They are encoded and decoded on another thread.
class LiveStream final : public Object, public profile::IVideoSource {
public:
    explicit LiveStream(rtmp::Connection& connection);
    ~LiveStream() override;

    Signal<const Json&> status;
    Signal<const Json&> metaData;
    Signal<> counted; // decodedFrames() has changed

    void play(const Text& name);
    // The camera films until the stream is closed.
    void publish(const Text& name, const Ref<Camera>& camera, const Json& description);
    // The last picture stays for those who still show it.
    void close();

    // How many came or were sent. 0 again when the other camera has ended, or nothing came for 10 s.
    std::uint32_t decodedFrames() const override { return decodedFrames_; }
    const Bitmap& picture() const override { return *picture_; }

private:
    using SharedBitmap = std::shared_ptr<const Bitmap>; // made on another thread
    struct Encoding;
    struct Decoding;
    void onStatus(const Json& info);
    void encode(const SharedFrame& frame);
    void decode(const rtmp::VideoData& video);
    void count(std::uint32_t frames);

    Weak<rtmp::Connection> connection_;
    Ref<rtmp::Stream> stream_;
    Ref<Object> filming_;
    std::shared_ptr<Encoding> encoding_;
    std::shared_ptr<Decoding> decoding_;
    bool isPublished_ = false; // the server wants pictures
    bool isBusy_ = false;      // with one of them
    double start_ = 0;
    std::uint32_t decodedFrames_ = 0;
    SharedBitmap picture_ = std::make_shared<const Bitmap>();
    Ref<Registration> silence_;
};

} // namespace poker::video
