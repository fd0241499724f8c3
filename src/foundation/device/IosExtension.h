#pragma once

#include "foundation/device/DeviceExtension.h"
#include "kernel/Text.h"

namespace poker::foundation {

// What only an iPhone or iPad can tell.
class IosExtension : public DeviceExtension<IosExtension> {
public:
    virtual bool isSupported() const { return false; }
    // The name that its owner has given it.
    virtual Text name() const { return {}; }
    // Throws when the device doesn't tell.
    virtual Text deviceId() const { return {}; }
};

} // namespace poker::foundation
