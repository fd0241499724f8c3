#pragma once

#include "foundation/errors/Errors.h"

namespace poker::video {

// The media server refuses the name that a stream is to be published under.
class StreamBadNameError : public ErrorKind<StreamBadNameError, foundation::DataError> {
public:
    explicit StreamBadNameError(Any info = {}) : ErrorKind(0, std::move(info)) {}
};

// The media server doesn't know the stream.
class StreamNotFoundError : public ErrorKind<StreamNotFoundError, foundation::DataError> {
public:
    using ErrorKind::ErrorKind;
};

// The player's own camera brings no pictures.
class CameraActivityProblemError : public ErrorKind<CameraActivityProblemError, foundation::DataError> {
public:
    using ErrorKind::ErrorKind;
    std::string text() const override;

    int errorCount = 0; // how often it has failed to start again
};

} // namespace poker::video
