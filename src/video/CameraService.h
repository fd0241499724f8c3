#pragma once

#include "kernel/Promise.h"

namespace poker::video {

// Whether the player's own camera can be used. Cameras are allowed here, but no device has brought one yet:
// tables with web-cams can be watched.
class CameraService : public Object {
public:
    // Allowed, and there.
    bool isCameraAvailable() const { return permissionStatusGranted() && isCameraExists(); }
    // Throws a PermissionError as long as cameras aren't allowed.
    virtual bool isCameraExists() const { return false; }
    virtual bool permissionStatusGranted() const { return true; }
    virtual bool permissionStatusDenied() const { return false; }
    // Whether the player allows it. All who ask while he decides get the same answer.
    virtual Promise<bool> requestPermission() {
        const auto answer = make<Deferred<bool>>();
        answer->resolve(permissionStatusGranted());
        return answer->promise();
    }
    // For the log.
    virtual std::string text() const { return "CameraService, cameras: null"; }
};

} // namespace poker::video
