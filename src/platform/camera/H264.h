#pragma once

#include <string>
#include <string_view>

#include "camera/Frame.h"
#include "kernel/Text.h"

class ISVCDecoder;
class ISVCEncoder;

namespace poker {

// A picture on its way: units, each after its length in four bytes.
struct EncodedFrame {
    bool isKey = false;
    std::string parameters; // what a decoder needs before its first key frame (an "avcC" record); or none
    std::string units;
};

// Makes a live stream of the pictures of one camera. Like the decoder it may live on another thread.
class H264Encoder {
public:
    struct Mode {
        int width, height, fps, bandwidth, keyFrameInterval;
    };
    explicit H264Encoder(const Mode& mode);
    ~H264Encoder();
    H264Encoder(const H264Encoder&) = delete;
    H264Encoder& operator=(const H264Encoder&) = delete;

    // The time is in milliseconds. Without units when the stream has no room for the picture.
    EncodedFrame encode(const Frame& frame, double time);

private:
    ISVCEncoder* encoder_ = nullptr;
    std::string parameters_;
};

// Takes what others have made. Damaged pictures, and those beyond level 3.1 of the codec, 1280 × 720, give
// none.
class H264Decoder {
public:
    H264Decoder();
    ~H264Decoder();
    H264Decoder(const H264Decoder&) = delete;
    H264Decoder& operator=(const H264Decoder&) = delete;

    void configure(std::string_view parameters);
    Maybe<Frame> decode(std::string_view units);

private:
    // False when one of them must not be decoded.
    bool addUnits(std::string_view bytes, std::size_t lengthSize, std::string& stream) const;

    ISVCDecoder* decoder_ = nullptr;
    std::string parameters_; // go before the next picture
    std::size_t lengthSize_ = 4;
};

} // namespace poker
