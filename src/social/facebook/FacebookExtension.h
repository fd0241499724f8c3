#pragma once

#include <vector>

#include "foundation/device/DeviceExtension.h"
#include "kernel/Promise.h"
#include "kernel/Text.h"

namespace poker::social {

// Whom Facebook has let in. The token is not for logs.
struct FacebookAccessToken {
    Text userId;
    Text token;
};

// What Facebook's dialog offers to post.
struct FacebookLink {
    Text title;
    Text quote;
    Text imageUrl;
    Text contentUrl;
};

// The phone's native extension for Facebook. Its errors have Facebook's code as their id; when the player
// gives up they are a CancelError.
class FacebookExtension : public foundation::DeviceExtension<FacebookExtension> {
public:
    // Whether it can be used; it may throw.
    virtual bool initialize() { return false; }
    virtual void initializeApp(const Text& /*appId*/) {}
    virtual Promise<FacebookAccessToken> openSession(const std::vector<Text>& permissions);
    virtual Promise<> closeSession();
    virtual Promise<> share(const FacebookLink& link);
};

} // namespace poker::social
