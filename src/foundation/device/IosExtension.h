#pragma once

#include "kernel/Object.h"
#include "kernel/Text.h"

namespace poker::foundation {

// What only an iPhone or iPad can tell. Elsewhere it says nothing: this class itself.
class IosExtension : public Object {
public:
    static Ref<IosExtension>& instance();

    virtual bool isSupported() const { return false; }
    // The name that its owner has given it.
    virtual Text name() const { return {}; }
    // Throws when the device doesn't tell.
    virtual Text deviceId() const { return {}; }
};

} // namespace poker::foundation
