#include "camera/H264.h"

#include <gtest/gtest.h>

#include "kernel/BigEndian.h"
#include "support/TestLoop.h"
#include "support/TestMark.h"

namespace poker {
namespace {

constexpr H264Encoder::Mode MODE{Camera::WIDTH, Camera::HEIGHT, Camera::FPS, Camera::BANDWIDTH,
                                 Camera::KEY_FRAME_INTERVAL};

// The pictures of a test camera, one after the other.
std::vector<SharedFrame> film(int count, std::uint8_t owner) {
    TestLoop test;
    const auto camera = make<TestCamera>(owner);
    std::vector<SharedFrame> frames;
    camera->filmed.add(unowned([&](const SharedFrame& frame) { frames.push_back(frame); }));
    EXPECT_EQ(camera->activityLevel(), -1);
    const Ref<Object> filming = camera->film();
    test.advance(1000.0 * (count + 1) / Camera::FPS);
    EXPECT_GT(camera->activityLevel(), 0);
    frames.resize(static_cast<std::size_t>(count));
    return frames;
}

TEST(H264, BringsPicturesAndWhoseTheyAre) {
    H264Encoder encoder(MODE);
    H264Decoder decoder;
    std::size_t bytes = 0;
    double time = 0;
    int last = -1;
    for (const SharedFrame& frame : film(45, 42)) {
        const EncodedFrame sent = encoder.encode(*frame, time += 1000.0 / Camera::FPS);
        EXPECT_EQ(sent.parameters.empty(), last >= 0) << "they don't change";
        if (!sent.parameters.empty()) decoder.configure(sent.parameters);
        if (sent.units.empty()) continue;
        bytes += sent.units.size();
        const Maybe<Frame> seen = decoder.decode(sent.units);
        ASSERT_TRUE(seen) << "nothing is held back";
        const auto mark = readTestMark(toBitmap(*seen));
        ASSERT_TRUE(mark);
        EXPECT_EQ(mark->owner, 42);
        EXPECT_GT(mark->time, last);
        last = mark->time;
    }
    EXPECT_LT(bytes, 3 * Camera::BANDWIDTH / 8 * 1.5);
}

TEST(H264, RefusesPicturesThatAreTooLarge) {
    const auto decodes = [](int width, int height) {
        H264Encoder encoder({width, height, 15, 1'000'000, 15});
        Frame grey(width, height);
        std::fill(grey.planes.begin(), grey.planes.end(), std::uint8_t{128});
        const EncodedFrame sent = encoder.encode(grey, 0);
        H264Decoder asTold, byItself;
        asTold.configure(sent.parameters);
        // The parameters may also come among the pictures.
        std::string all;
        std::string_view rest = std::string_view(sent.parameters).substr(6);
        for (int i = 0; i < 2; ++i) {
            const std::size_t size =
                static_cast<std::uint8_t>(rest[0]) << 8 | static_cast<std::uint8_t>(rest[1]);
            all += std::string(2, '\0') + std::string(rest.substr(0, 2 + size));
            rest.remove_prefix(std::min(rest.size(), 3 + size));
        }
        const bool result = asTold.decode(sent.units).has_value();
        EXPECT_EQ(byItself.decode(all + sent.units).has_value(), result);
        // Or hide in a unit of another kind, behind what the decoder takes for its end.
        std::string hidden = "\x06";
        for (std::string_view left = all; !left.empty();) {
            const std::size_t size = fromBigEndian(left.substr(0, 4));
            hidden += std::string("\0\0\1", 3) + std::string(left.substr(4, size));
            left.remove_prefix(4 + size);
        }
        H264Decoder fooled;
        EXPECT_FALSE(fooled.decode(toBigEndian(hidden.size(), 4) + hidden + sent.units));
        EXPECT_FALSE(fooled.decode(sent.units));
        return result;
    };
    EXPECT_TRUE(decodes(1280, 720));
    EXPECT_TRUE(decodes(720, 1280));
    EXPECT_FALSE(decodes(1296, 720));
    EXPECT_FALSE(decodes(1920, 1080));
}

} // namespace
} // namespace poker
