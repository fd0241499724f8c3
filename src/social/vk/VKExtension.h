#pragma once

#include <vector>

#include "foundation/device/DeviceExtension.h"
#include "kernel/Json.h"
#include "kernel/Promise.h"

namespace poker::social {

// Whom VK has let in. The token is not for logs.
struct VKAccessToken {
    Text userId;
    Text token;
    double expiresInSeconds = -1;
};

// What VK's dialog offers to post.
struct VKShare {
    Text text;
    std::vector<std::string> uploadedPhotos;
    Text linkTitle;
    Text link;
};

// The phone's native extension for VK.
class VKExtension : public foundation::DeviceExtension<VKExtension> {
public:
    // Throws an Error when it can't be used.
    virtual void initialize(const Text& appId);
    // Fails with VK's own text.
    virtual Promise<VKAccessToken> authorize(const std::vector<Text>& permissions);
    virtual void logout() {}
    // The id of the post; a CancelError when the player thinks better of it.
    virtual Promise<Text> share(const VKShare& post);
    // A request that nobody waits for.
    virtual void request(const std::string& /*method*/, const Json& /*parameters*/) {}
};

} // namespace poker::social
