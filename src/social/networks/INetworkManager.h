#pragma once

#include "foundation/promises/Promises.h"
#include "social/ISocial.h"

namespace poker::social {

// How this device signs in with a network: on the network's own page, through a phone's extension, or by what
// the page around the game has passed in.
class INetworkManager {
public:
    virtual ~INetworkManager() = default;
    virtual Promise<AuthSocialData> login() = 0;
    // Makes ready for a sign-in that the device has kept.
    virtual Promise<> init() { return foundation::fulfilled(); }
    virtual void logout() {}
    // What the network's requests are made with.
    virtual Text accessToken(const AuthSocialData& data) const { return data.token; }

    virtual bool takesPosts() const { return false; }
    // Both throw an Error when the post lacks something, or the network takes none here.
    virtual Promise<> wallPost(const WallPost& post);
    virtual void wallPostInviteFriend(const WallPost& post);
};

} // namespace poker::social
