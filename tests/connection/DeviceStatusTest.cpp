/*
 * Raises network changes by hand and counts how often the device status manager passes them on.
 */
#include <gtest/gtest.h>

#include "connection/network/DeviceStatusFactory.h"
#include "runtime/NetworkInformation.h"
#include "support/TestLoop.h"

using namespace poker;

namespace {

TEST(DeviceStatus, everyNetworkWaitSubscribesAgainAndHearsAChangeOnce) {
    TestLoop loop;
    const auto manager = make<connection::NativeDeviceStatusManager>();
    int changes = 0;
    manager->networkInfoChanged.add(unowned([&] { ++changes; }));
    manager->subscribeOnNetworkState();
    // Subscribing twice must not add a second listener, so one change counts once. A single
    // unsubscribe then ends both, and the count stays at 1.
    manager->subscribeOnNetworkState();
    NetworkInformation::current()->changed.dispatch();
    EXPECT_EQ(changes, 1);
    manager->unSubscribeOnNetworkState();
    NetworkInformation::current()->changed.dispatch();
    EXPECT_EQ(changes, 1);
}

} // namespace
