#pragma once

#include "foundation/errors/Errors.h"
#include "kernel/Signal.h"

namespace poker::profile {
class IVideoSource;
}

namespace poker::video {

// One seat's live picture.
class VideoStream : public Object {
public:
    virtual int index() const = 0; // of the seat
    // Pictures flow.
    virtual bool isPlay() const = 0;
    virtual Ref<profile::IVideoSource> streamRawData() const = 0; // as long as they do
    // None after a check that found it working.
    virtual Ref<foundation::DataError> lastError() const = 0;
};
// The one of the player's own camera.
class PublishStream : public VideoStream {};

// What happens to the streams of a table.
struct StreamSignals {
    Signal<VideoStream&> added;
    Signal<int, const Text&> removed; // its seat and name
    Signal<VideoStream&> start;       // asked to play
    Signal<VideoStream&> play;        // shows pictures
    Signal<VideoStream&> stop;
    Signal<VideoStream&, const foundation::DataError&> error;
    Signal<PublishStream&> publishStreamActive; // the camera works again
};

} // namespace poker::video
