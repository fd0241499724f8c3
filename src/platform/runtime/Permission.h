#pragma once

#include "kernel/Signal.h"
#include "kernel/Text.h"

namespace poker {

// Whether the application may use a part of the device. A desktop asks nobody and grants all.
class Permission : public Object {
public:
    // The file storage that applications share. Replace it to imitate a device that asks.
    static Ref<Permission>& ofFiles() {
        static Ref<Permission> permission = make<Permission>();
        return permission;
    }

    virtual Text status() const { return "granted"; }
    // Asks the player; answered tells when the status is known.
    virtual void request() { answered.dispatch(); }
    Signal<> answered;
};

} // namespace poker
