#pragma once

#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"

namespace poker::video {

// Phones that have refused the camera once don't ask again: the player has to change it himself.
class PopupCameraPermission final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> BUTTON_OK_TRIGGERED{"button_ok_triggered"};

    PopupCameraPermission();
};

class PopupCameraPermissionMediator final : public popup::PopupMediator<PopupCameraPermission> {
public:
    void initialize() override;
};

} // namespace poker::video
