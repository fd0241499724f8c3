#pragma once

#include "kernel/Promise.h"
#include "mvc/Injector.h"

namespace poker::foundation {
class ILocaleUtil;
}
namespace poker::popup {
class IPromptManager;
}

namespace poker::video {

class CameraService;

// The player needs his camera for something, and it can't be used yet: he is asked to allow it, or told what
// is missing.
class CameraRequest final : public Object {
public:
    void ask(const Callback<>& onGranted = {});

private:
    void requestPermission(const Callback<>& onGranted);
    void reportMissing();

    Inject<CameraService> camera;
    Inject<popup::IPromptManager> prompts;
    Inject<foundation::ILocaleUtil> locale;
};

} // namespace poker::video
