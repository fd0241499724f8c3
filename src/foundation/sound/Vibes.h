#pragma once

#include "kernel/Object.h"

namespace poker::foundation {

class IVibe {
public:
    virtual ~IVibe() = default;
    // In milliseconds.
    virtual void vibrate(float duration) = 0;
};

// The native half of the vibration extension, on a phone.
class IVibrator {
public:
    virtual ~IVibrator() = default;
    virtual void vibrate(float duration) = 0;
};

class MobileVibe final : public Object, public IVibe {
public:
    void vibrate(float duration) override;

    // Set by the program for phones, and by tests.
    static void setVibrator(Ref<IVibrator> vibrator);
};

// Shows in the debug output when a phone would vibrate.
class DevVibe final : public Object, public IVibe {
public:
    void vibrate(float duration) override;
};

} // namespace poker::foundation
