#include "foundation/sound/Vibes.h"

#include "kernel/Any.h"
#include "kernel/Trace.h"

namespace poker::foundation {

namespace {
Ref<IVibrator> theVibrator;
}

void MobileVibe::setVibrator(Ref<IVibrator> vibrator) {
    theVibrator = std::move(vibrator);
}

void MobileVibe::vibrate(float duration) {
    if (theVibrator) theVibrator->vibrate(duration);
}

void DevVibe::vibrate(float duration) {
    trace("Vibrate " + Any(duration).text() + " ms");
}

} // namespace poker::foundation
