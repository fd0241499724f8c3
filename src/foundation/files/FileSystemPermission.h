#pragma once

#include "foundation/promises/Promises.h"

namespace poker::foundation {

struct PermissionStatus {
    static constexpr const char* UNKNOWN = "unknown";
    static constexpr const char* GRANTED = "granted";
    static constexpr const char* DENIED = "denied";
};

// The permission to use the file storage that applications share.
struct FileSystemPermission {
    static bool isPermissionGranted();
    // Tells the resulting status. Those who ask while the player is being asked share the answer.
    static Ref<PromiseSignal<Text>> requestPermission();
    static void removeRequestPermissionListener(const Callback<Text>& listener);
};

} // namespace poker::foundation
