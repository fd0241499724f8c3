#pragma once

#include "kernel/Object.h"

namespace poker::foundation {

// Google Play services on a phone: without them nobody buys anything, or signs in with Google. Where there
// are none it says so: this class itself.
class GooglePlayServices : public Object {
public:
    // Google's own.
    static constexpr int SUCCESS = 0;
    static constexpr int SERVICE_MISSING = 1;

    static Ref<GooglePlayServices>& instance();
    virtual int isAvailable() const { return SERVICE_MISSING; }
    // Whether the player can do something about what isAvailable() says; the dialog tells him what.
    virtual bool isUserResolvable(int /*code*/) const { return false; }
    virtual void showErrorDialog(int /*code*/) {}
};

} // namespace poker::foundation
