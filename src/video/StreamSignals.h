#pragma once

#include "video/VideoStream.h"

namespace poker::video {

// What happens to the streams of a table, or of the lobby.
struct StreamSignals : Object {
    Signal<VideoStream&> added;
    Signal<int, const Text&> removed; // its seat and name
    Signal<VideoStream&> start;       // asked to play
    Signal<VideoStream&> play;        // shows pictures
    Signal<VideoStream&> stop;
    Signal<VideoStream&, const foundation::DataError&> error;
    Signal<PublishStream&> publishStreamActive; // the camera works again
};

} // namespace poker::video
