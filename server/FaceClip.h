#pragma once

#include <string>
#include <vector>

#include "camera/H264.h"

namespace poker::server {

// What the camera of a computer player sees: he sways, for six seconds, and then again.
struct FaceClip {
    static constexpr int FPS = 15;
    static constexpr int FRAMES = 6 * FPS;
    std::string parameters;
    std::vector<EncodedFrame> frames;
};

// Takes some time. A photo that can't be read gives no frames.
FaceClip filmFace(const std::string& photoFile);

} // namespace poker::server
