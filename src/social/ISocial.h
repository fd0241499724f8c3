#pragma once

#include "connection/session/AuthData.h"
#include "kernel/Promise.h"
#include "user/records/UserSocialModel.h"

namespace poker::social {

// A sign-in, kept on the device. It holds keys: never for logs.
struct AuthSocialData {
    Text userId;
    Text sessionSecretKey;
    Text socialNetType;
    Text token;
    double expiresInSeconds = -1;
    RECORD_FIELDS(AuthSocialData, userId, sessionSecretKey, socialNetType, token, expiresInSeconds)
};

// One way to sign in. Its promises fail with a CancelError when the player gives up.
class ISocial {
public:
    virtual ~ISocial() = default;
    // How the server calls the network.
    virtual std::string realm() const = 0;
    virtual std::string socialNetType() const = 0;
    virtual Promise<AuthSocialData> auth() = 0;
    // Takes up an earlier sign-in.
    virtual Promise<> authFromStoredData(const AuthSocialData& data) = 0;
    virtual bool isAuthorized(const AuthSocialData& data) const = 0;
    virtual void logout() {}
    virtual Promise<user::UserSocialModel> getMyUserModel() = 0;
};

} // namespace poker::social
