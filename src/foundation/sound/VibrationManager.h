#pragma once

#include "kernel/Object.h"

namespace poker::foundation {

class IVibe;
class SettingsManager;

// How long a vibration lasts, in milliseconds.
struct VibrationSignal {
    static constexpr float TURN = 250;
    static constexpr float TIME_ALERT = 100;
    static constexpr float CLICK = 50;
};

// Vibrates only while the application is in front and the player's setting is on.
class VibrationManager final : public Object {
public:
    static const Ref<VibrationManager>& getInstance();

    VibrationManager();
    ~VibrationManager() override;

    void initialize(const Ref<SettingsManager>& settings);
    void setActiveApplication(bool active) { isActive_ = active; }
    void vibrate(float duration);

private:
    Ref<IVibe> vibe_;
    Weak<SettingsManager> settings_; // they end with the program, this does not
    bool isActive_ = false;
};

} // namespace poker::foundation
