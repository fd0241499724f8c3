#include "video/StreamErrors.h"

namespace poker::video {

std::string CameraActivityProblemError::text() const {
    return DataError::text() + "(_errorCount=" + std::to_string(errorCount) + ")";
}

} // namespace poker::video
