#include "camera/DeviceCamera.h"

#include <gtest/gtest.h>
#include <libv4l2.h>
#include <linux/videodev2.h>
#include <sys/timerfd.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <thread>

#include "support/TestLoop.h"

namespace {

// A camera that is faster than it was asked to be, and slow to convert. The functions of the system's library
// are replaced below.
struct {
    std::atomic<int> opened = 0;
    std::atomic<int> closed = 0;
    std::atomic<int> numRead = 0;
    std::atomic<std::thread::id> reader;
} device;

} // namespace

extern "C" {
int v4l2_open(const char*, int, ...) {
    ++device.opened;
    const int pictures = timerfd_create(CLOCK_MONOTONIC, TFD_NONBLOCK);
    const itimerspec pause{.it_interval = {0, 20'000'000}, .it_value = {0, 20'000'000}};
    timerfd_settime(pictures, 0, &pause, nullptr);
    return pictures;
}
int v4l2_ioctl(int, unsigned long, ...) {
    return 0;
}
int v4l2_close(int pictures) {
    ++device.closed;
    return close(pictures);
}
ssize_t v4l2_read(int pictures, void* buffer, size_t size) {
    std::uint64_t count = 0;
    if (read(pictures, &count, sizeof count) < 0) return -1;
    device.reader = std::this_thread::get_id();
    std::memset(buffer, ++device.numRead, size / 2);
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    std::memset(static_cast<char*>(buffer) + size / 2, device.numRead, size - size / 2);
    return static_cast<ssize_t>(size);
}
}

namespace poker {
namespace {

TEST(DeviceCamera, IsReadBesideTheLoopAndShowsWholePicturesNotTooFast) {
    using Time = std::chrono::steady_clock;
    TestLoop test;
    const auto camera = make<DeviceCamera>("/dev/video0", "Played");
    int seen = 0;
    camera->filmed.add(unowned([&](const SharedFrame& frame) {
        ++seen;
        EXPECT_EQ(std::ranges::count(frame->planes, frame->planes.front()), std::ssize(frame->planes));
    }));
    for (int round = 1; round <= 2; ++round) {
        const int before = seen;
        const Time::time_point start = Time::now();
        Ref<Object> filming = camera->film();
        EXPECT_TRUE(test.waitFor([&] { return seen >= before + 15; }));
        EXPECT_GT(Time::now() - start, std::chrono::milliseconds(900));
        filming = nullptr;
        EXPECT_TRUE(test.waitFor([&] { return device.closed == round; }));
        EXPECT_EQ(device.opened, round);
    }
    EXPECT_GT(device.numRead, seen);
    EXPECT_NE(device.reader.load(), std::this_thread::get_id());
}

} // namespace
} // namespace poker
