#pragma once

#include "connection/session/AuthData.h"

namespace poker::social {

// Who the player is in the social network that he signed in with.
class ISocialService {
public:
    virtual ~ISocialService() = default;
    virtual bool isAuthorized() const = 0;
    // The server's name of the network, "GUEST" say. Throws an Error without a network.
    virtual Text realm() const = 0;
    virtual Text userIdSocial() const = 0;
    // What the server wants to know for a sign-in; a new record each time.
    virtual connection::AuthData authData() const = 0;
};

// The accounts of an Android device.
class IAccountManager {
public:
    virtual ~IAccountManager() = default;
    // Under which older versions knew the device; none when that can't be found out.
    virtual Text getOldDeviceID() const = 0;
};

} // namespace poker::social
