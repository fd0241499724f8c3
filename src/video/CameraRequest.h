#pragma once

#include "kernel/Promise.h"
#include "mvc/Injector.h"

namespace poker::foundation {
class ILocaleUtil;
}
namespace poker::popup {
class IPromptManager;
class PopupManager;
} // namespace poker::popup

namespace poker::video {

class CameraService;

// The player needs his camera for something, and it can't be used yet: he is asked to allow it, or told what
// is missing.
class CameraRequest final : public Object {
public:
    void ask(const Callback<>& onGranted = {}, const Callback<>& onRefused = {});

private:
    void requestPermission(const Callback<>& onGranted, const Callback<>& onRefused);
    void reportRefusal(const Callback<>& onRefused);
    void reportMissing();

    Inject<CameraService> camera;
    Inject<popup::IPromptManager> prompts;
    Inject<popup::PopupManager, LATE> popups; // a session without a screen has none
    Inject<foundation::ILocaleUtil> locale;
};

} // namespace poker::video
