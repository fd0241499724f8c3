#pragma once

#include "camera/Camera.h"
#include "kernel/Promise.h"

namespace poker::video {

// Whether the player's own camera can be used, and which one that is: on phones the one in front.
class CameraService : public Object {
public:
    // Allowed, and there.
    bool isCameraAvailable() const { return permissionStatusGranted() && isCameraExists(); }
    // Throws a PermissionError as long as cameras aren't allowed.
    virtual bool isCameraExists() const { return static_cast<bool>(camera()); }
    virtual bool permissionStatusGranted() const;
    virtual bool permissionStatusDenied() const;
    // Whether the player allows it. All who ask while he decides get the same answer.
    virtual Promise<bool> requestPermission();
    // None when there is none to use. Throws a PermissionError as long as cameras aren't allowed.
    Ref<Camera> camera() const;
    // For the log.
    std::string text() const;

private:
    Ref<Deferred<bool>> asked_;
};

} // namespace poker::video
