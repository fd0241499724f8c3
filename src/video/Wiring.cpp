#include "foundation/Wiring.h"

#include "video/CameraService.h"

namespace poker::video {

void wire(foundation::Wiring& to) {
    to.classes.singletons<CameraService>();
}

} // namespace poker::video
