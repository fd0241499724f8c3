#include "foundation/Wiring.h"

#include "video/CameraRequest.h"
#include "video/CameraService.h"

namespace poker::video {

void wire(foundation::Wiring& to) {
    to.classes.singletons<CameraRequest, CameraService>();
}

} // namespace poker::video
