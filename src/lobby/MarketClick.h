#pragma once

#include "foundation/sound/SoundService.h"
#include "foundation/sound/VibrationManager.h"

namespace poker::lobby {

// What a pressed button does that leads to the market.
inline void marketClick() {
    foundation::SoundService::getInstance()->playSound(foundation::SoundName::MARKET);
    foundation::VibrationManager::getInstance()->vibrate(foundation::VibrationSignal::CLICK);
}

} // namespace poker::lobby
