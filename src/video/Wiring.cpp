#include "foundation/Wiring.h"

#include "popup/Windows.h"
#include "table/GameEvent.h"
#include "video/CameraRequest.h"
#include "video/CameraService.h"
#include "video/ClaimVideoUserCommand.h"
#include "video/LobbyVideoService.h"
#include "video/popups/PopupCameraPermission.h"
#include "video/popups/PopupClaimVideo.h"

namespace poker::video {

void wire(foundation::Wiring& to) {
    to.classes.singletons<CameraRequest, CameraService, LobbyVideoService, MediaService>();
    to.classes.map<popup::Window<VideoClaim>>().toSingleton<popup::WindowOf<PopupClaimVideo>>();
    to.events.map(table::GameEvent::CLAIM_VIDEO_USER).toCommand<ClaimVideoUserCommand>();
    to.views.map<PopupCameraPermission>().toMediator<PopupCameraPermissionMediator>();
    to.views.map<PopupClaimVideo>().toMediator<PopupClaimVideoMediator>();
}

} // namespace poker::video
