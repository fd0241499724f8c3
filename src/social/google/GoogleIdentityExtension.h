#pragma once

#include <vector>

#include "foundation/device/DeviceExtension.h"
#include "kernel/Promise.h"
#include "kernel/Text.h"

namespace poker::social {

// Whom Google has let in. The token is not for logs.
struct GoogleUser {
    Text userId;
    Text displayName;
    Text givenName;
    Text familyName;
    Text photoUrl;
    Text idToken;
};

struct GoogleOptions {
    Text iOSKey;
    Text serverClientID; // for whom the token is, and a code that the server may use
    std::vector<std::string> scopes;
};

// The phone's native extension for Google's sign-in, with one service for the whole program.
class GoogleIdentityExtension : public foundation::DeviceExtension<GoogleIdentityExtension> {
public:
    // Whether it can be used; it may throw.
    virtual bool initialize() { return false; }
    virtual void setUp(const GoogleOptions& /*options*/) {}
    // Both give no promise when they don't start. The ids of their errors are Google's codes.
    virtual Promise<GoogleUser> signIn(bool /*isSilent*/) { return {}; }
    virtual Promise<> signOut() { return {}; }
    virtual void dispose() {}
};

} // namespace poker::social
