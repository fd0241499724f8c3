#pragma once

#include "kernel/Object.h"

namespace poker::market {

// Google Play services on a phone: without them its store sells nothing. Where there are none it says so:
// this class itself.
class GooglePlayServices : public Object {
public:
    // Google's own.
    static constexpr int SUCCESS = 0;
    static constexpr int SERVICE_MISSING = 1;

    static Ref<GooglePlayServices>& instance();
    virtual int isAvailable() const { return SERVICE_MISSING; }
};

} // namespace poker::market
