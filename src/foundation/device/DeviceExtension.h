#pragma once

#include "kernel/Object.h"

namespace poker::foundation {

// A part of a phone's program that speaks with the device: its maker's, a store's, a network's. Where there
// is none, the class itself stands in its place and says so.
//
//     class VKExtension : public DeviceExtension<VKExtension> { … };
//     VKExtension::instance()->initialize(appId);
template <class Self, class Base = Object>
class DeviceExtension : public Base {
public:
    static Ref<Self>& instance() {
        static Ref<Self> extension = make<Self>();
        return extension;
    }
};

} // namespace poker::foundation
