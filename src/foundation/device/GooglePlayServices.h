#pragma once

#include "foundation/device/DeviceExtension.h"

namespace poker::foundation {

// Google Play services on a phone: without them nobody buys anything, or signs in with Google.
class GooglePlayServices : public DeviceExtension<GooglePlayServices> {
public:
    // Google's own.
    static constexpr int SUCCESS = 0;
    static constexpr int SERVICE_MISSING = 1;

    virtual int isAvailable() const { return SERVICE_MISSING; }
    // Whether the player can do something about what isAvailable() says; the dialog tells him what.
    virtual bool isUserResolvable(int /*code*/) const { return false; }
    virtual void showErrorDialog(int /*code*/) {}
};

} // namespace poker::foundation
