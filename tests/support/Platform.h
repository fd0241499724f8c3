#pragma once

#include "foundation/platform/SystemUtil.h"
#include "runtime/Capabilities.h"

namespace poker {

// Imitates another platform for as long as it lives.
//
//     const Platform phone(Platform::ANDROID);
class Platform {
public:
    struct Runtime {
        const char* version;
        const char* os;
        const char* playerType;
        bool hasNativeApplication;
    };
    static constexpr Runtime ANDROID{"AND 32,0,0,89", "Linux 4.9", "Desktop", true};
    static constexpr Runtime IOS{"IOS 32,0,0,89", "iPhone OS 12.4", "Desktop", true};
    static constexpr Runtime WINDOWS{"WIN 32,0,0,89", "Windows 10", "Desktop", true};
    static constexpr Runtime BROWSER{"MAC 32,0,0,89", "Mac OS 10.14", "PlugIn", false};

    explicit Platform(const Runtime& runtime) : before_(Capabilities::current()) {
        Capabilities& current = Capabilities::current();
        current.version = runtime.version;
        current.os = runtime.os;
        current.playerType = runtime.playerType;
        current.hasNativeApplication = runtime.hasNativeApplication;
        foundation::SystemUtil::setInstance(nullptr);
    }
    ~Platform() {
        Capabilities::current() = before_;
        foundation::SystemUtil::setInstance(nullptr);
    }
    Platform(const Platform&) = delete;
    Platform& operator=(const Platform&) = delete;

private:
    Capabilities before_;
};

} // namespace poker
