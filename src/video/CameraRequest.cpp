#include "video/CameraRequest.h"

#include "foundation/errors/Errors.h"
#include "foundation/locale/ILocaleUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "popup/IPopupManager.h"
#include "video/CameraService.h"

namespace poker::video {

using popup::PromptIcon;

void CameraRequest::ask(const Callback<>& onGranted) {
    try {
        if (!camera->isCameraExists()) return reportMissing();
    } catch (const foundation::PermissionError&) {
        return requestPermission(onGranted); // only then the device tells
    }
    if (!camera->permissionStatusGranted()) requestPermission(onGranted);
}

void CameraRequest::requestPermission(const Callback<>& onGranted) {
    try {
        camera->requestPermission().then(
            bind(this,
                 [this, onGranted](bool isGranted) {
                     if (isGranted) return onGranted ? onGranted() : void();
                     prompts->showPrompt(locale->getPhrase("Errors.errorCameraPermission"), PromptIcon::INFO);
                 }),
            bind(this, &CameraRequest::reportMissing));
    } catch (const Error&) {
        reportMissing(); // a device that has none can't be asked
    }
}

void CameraRequest::reportMissing() {
    prompts->showPrompt(locale->getPhrase(foundation::SystemUtil::isDesktopOS() ? "Errors.errorMsgNoWebCamera"
                                                                                : "Errors.errorMsgNoCamera"),
                        PromptIcon::WARNING);
}

} // namespace poker::video
