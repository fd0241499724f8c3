#pragma once

#include <string_view>

#include "kernel/Object.h"

namespace poker {

// A notice of the device's system, for a few seconds above everything that the screen shows.
class Toast : public Object {
public:
    // A line of the debug output. Replace it to show real ones, or to see them in a test.
    static Ref<Toast>& current();

    virtual void show(std::string_view text) = 0;
};

} // namespace poker
