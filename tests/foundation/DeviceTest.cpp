/*
 * Checks two sources of facts about the device: calls into Android, answered by a fake device, and
 * a lookup of the public address, answered by a local HTTP server. The device is held statically
 * and must be taken away again at the end, while the address lookup reports through a callback
 * once the loop has run.
 */
#include <gmock/gmock.h>

#include "foundation/device/Android.h"
#include "foundation/device/PublicIPAddress.h"
#include "foundation/errors/Errors.h"
#include "runtime/HttpClient.h"
#include "support/FakeAndroid.h"
#include "support/HttpServer.h"
#include "support/TestContext.h"

namespace poker::foundation {
namespace {

using testing::ElementsAre;

TEST(AndroidExtension, AsksTheDeviceAndReadsItsAnswersByTheirType) {
    EXPECT_THROW(AndroidExtension::getAndroidID(), EnvironmentError);
    const auto device = make<FakeAndroid>();
    AndroidExtension::setDevice(device);
    // The serial number is deliberately a number where text is expected, and isMusicActive has no
    // answer at all. They are read as none and false instead of failing.
    device->answers = {{"getVersionCode", Android::M}, {"getSerialNumber", 7}, {"getAndroidID", "4f2a"}};
    EXPECT_EQ(AndroidExtension::sdkInt(), 23);
    // The second question is answered from memory, so getVersionCode appears only once in the list
    // of calls below.
    EXPECT_EQ(AndroidExtension::sdkInt(), 23);
    EXPECT_EQ(AndroidExtension::getAndroidID(), "4f2a");
    EXPECT_TRUE(AndroidExtension::getSerialNumber().isNone());
    EXPECT_FALSE(AndroidExtension::isMusicActive());
    AndroidExtension::openMarket("market://details?id=x");
    EXPECT_THAT(device->calls, ElementsAre("getVersionCode", "getAndroidID", "getSerialNumber",
                                           "isMusicActive", "openMarket market://details?id=x"));
    AndroidExtension::setDevice(nullptr);
}

TEST(PublicIPAddress, KeepsTheLastAnswerAndForgetsItWhenTheNextLookupFails) {
    TestContext test;
    HttpServer server;
    test.injector().map<HttpClient>().toSingleton();
    const auto address = test.injector().create<PublicIPAddress>();
    std::vector<std::string> heard;
    const auto lookUp = [&](const std::string& answer) {
        server.answer = [answer](const HttpServer::Request&) { return answer; };
        // Counted before the request, so that the wait below ends with the answer to this lookup
        // and not with an earlier one.
        const std::size_t before = heard.size();
        address->getIP(server.url("/"),
                       unowned([&](const Text& ip) { heard.push_back(ip.isNone() ? "none" : ip); }));
        // A new lookup forgets the old address at once, not only when its answer arrives.
        EXPECT_TRUE(address->IP().isNone());
        EXPECT_TRUE(test.loop.waitFor([&] { return heard.size() > before; }));
    };
    lookUp(HttpServer::reply("203.0.113.7\n"));
    EXPECT_EQ(address->IP(), "203.0.113.7\n");
    // A failed lookup still calls back, with none, and the body of the reply is not taken for an
    // address.
    lookUp(HttpServer::reply("sorry", "503 Busy"));
    EXPECT_TRUE(address->IP().isNone());
    EXPECT_THAT(heard, ElementsAre("203.0.113.7\n", "none"));
}

} // namespace
} // namespace poker::foundation
