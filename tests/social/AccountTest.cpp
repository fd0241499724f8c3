#include <gmock/gmock.h>

#include "foundation/device/IosExtension.h"
#include "foundation/logging/Redaction.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/scrambling/Scrambling.h"
#include "social/AccountManagers.h"
#include "social/SocialService.h"
#include "support/FakeAndroid.h"
#include "support/FullDisk.h"
#include "support/Platform.h"
#include "support/TestContext.h"

using namespace poker;
using namespace poker::social;
using foundation::AndroidExtension;
using social::SocialEvent;

namespace {

struct Account : testing::Test {
    Account() {
        properties->setProperty("localNickName", "Anna Lee");
        properties->setProperty("localAuthKey", foundation::scramble(KEY));
        properties->setProperty("guestAuthKey", "a2V5");
        context.injector().map<foundation::ApplicationProperties>().toValue(properties);
    }
    ~Account() override { AndroidExtension::setDevice(nullptr); }

    std::string outcome(const std::function<void(SocialService&)>& ask) {
        heard.clear();
        ask(*service());
        context.advance(1);
        return heard;
    }
    Ref<SocialService> service() {
        if (service_) return service_;
        service_ = context.injector().create<SocialService>();
        for (const auto& name :
             {SocialEvent::ON_AUTH_COMPLETE, SocialEvent::ON_AUTH_ERROR,
              SocialEvent::ON_AUTH_FROM_STORED_COMPLETE, SocialEvent::ON_AUTH_FROM_STORED_ERROR})
            service_->listen(name, unowned([this](SocialEvent& event) { heard = event.type(); }));
        return service_;
    }

    static constexpr const char* KEY = "secret-of-all";
    TestContext context;
    Ref<foundation::ApplicationProperties> properties = make<foundation::ApplicationProperties>();
    Ref<SocialService> service_;
    std::string heard;
};

TEST_F(Account, ofADesktopIsKeptForTheNextStart) {
    context.injector().map<IAccountManager>().toSingleton<DevAccountManager>();
    const auto resume = [&] { return outcome([](SocialService& social) { social.authFromStoredData(); }); };
    const auto signIn = [&](const char* network) {
        return outcome([&](SocialService& social) { social.auth(network); });
    };
    EXPECT_EQ(resume(), "on_auth_from_stored_error");
    EXPECT_EQ(signIn("LOCAL"), "on_auth_complete");
    service()->getMyUserModel();
    context.advance(1);
    EXPECT_EQ(service()->userSocialModel()->nickName, "AnnaLee");
    EXPECT_EQ(service()->userSocialModel()->lastName, "Anna Lee");
    EXPECT_EQ(service()->userSocialModel()->socialNetType, "LOCAL");

    EXPECT_EQ(signIn("VK"), "on_auth_error");
    EXPECT_FALSE(service()->isAuthorized());
    EXPECT_EQ(resume(), "on_auth_from_stored_complete");
    EXPECT_TRUE(service()->isAuthorized());
    properties->setProperty("localNickName", "Ben");
    EXPECT_EQ(resume(), "on_auth_from_stored_error") << "another player's device";
    properties->setProperty("localNickName", "Anna Lee");
    EXPECT_EQ(resume(), "on_auth_from_stored_error") << "it was forgotten";
}

TEST_F(Account, whatComesAfterItsEndIsNotHeardOf) {
    context.injector().map<IAccountManager>().toSingleton<DevAccountManager>();
    EXPECT_EQ(outcome([](SocialService& social) {
                  social.auth("LOCAL");
                  social.getMyUserModel();
                  social.logout();
              }),
              "");
    EXPECT_FALSE(service()->userSocialModel());
    EXPECT_EQ(outcome([](SocialService& social) {
                  social.auth("LOCAL");
                  social.cancelAuth();
              }),
              "");
    EXPECT_FALSE(service()->isAuthorized());
    EXPECT_EQ(outcome([](SocialService& social) {
                  social.auth("LOCAL");
                  social.auth("VK");
              }),
              "on_auth_error");
    EXPECT_FALSE(service()->isAuthorized());
    EXPECT_EQ(foundation::redacted("Hello Anna Lee"), "Hello ***") << "whoever knows it can sign in";
    foundation::hideInLogs("device id", "");
}

TEST_F(Account, isLeftWhateverFailsAndAFullDiskIsToldInTheLog) {
    context.injector().map<IAccountManager>().toSingleton<DevAccountManager>();
    const auto signIn = [&] { return outcome([](SocialService& social) { social.auth("LOCAL"); }); };
    const auto resume = [&] { return outcome([](SocialService& social) { social.authFromStoredData(); }); };
    {
        const FullDisk full;
        EXPECT_EQ(signIn(), "on_auth_complete");
    }
    EXPECT_THAT(context.log(), testing::Contains(testing::HasSubstr("The store fails with the sign-in: ")));
    EXPECT_THAT(context.log(), testing::Not(testing::Contains(testing::HasSubstr(KEY))));
    EXPECT_EQ(resume(), "on_auth_from_stored_error");

    signIn();
    {
        const FullDisk full;
        service()->logout();
    }
    EXPECT_EQ(resume(), "on_auth_from_stored_error");
}

TEST_F(Account, ofAnAndroidGuestIsADigestOfHisDevice) {
    const Platform phone(Platform::ANDROID);
    const auto device = make<FakeAndroid>();
    AndroidExtension::setDevice(device);
    const auto accounts = [&] { return context.injector().create<AndroidAccountManager>(); };
    device->answers = {{"getVersionCode", 22}, {"getDeviceImei", "abc"}, {"getAndroidID", "message digest"}};
    const auto account = accounts();
    EXPECT_EQ(account->getDeviceId(), "900150983cd24fb0d6963f7d28e17f72");
    device->answers["getDeviceImei"] = Json();
    EXPECT_EQ(account->getDeviceId(), "900150983cd24fb0d6963f7d28e17f72") << "it stays for the run";
    EXPECT_EQ(accounts()->getDeviceId(), "f96b697d7cb7938d525a2f31aaf161d0");

    device->answers["getAccountIdentity"] = "anna@example.org";
    EXPECT_EQ(account->getUserName(), "anna");
    EXPECT_TRUE(account->getOldDeviceID().isNone());
    device->answers["getSerialNumber"] = "unknown";
    EXPECT_EQ(account->getOldDeviceID(), "f96b697d7cb7938d525a2f31aaf161d0");
    device->answers["getSerialNumber"] =
        "12345678901234567890123456789012345678901234567890123456789012345678901234567890";
    EXPECT_EQ(account->getOldDeviceID(), "57edf4a22be3c955ac49da2e2107b67a");
}

struct PlayedIPhone final : foundation::IosExtension {
    bool isSupported() const override { return true; }
    Text name() const override { return owner; }
    Text deviceId() const override {
        if (id.isNone()) throw Error("no id");
        return id;
    }
    Text owner = "Anna iPhone";
    Text id = "4f2a";
};

TEST_F(Account, ofAnIPhoneIsWhatTheDeviceTells) {
    const auto accounts = [&] { return context.injector().create<IosAccountManager>(); };
    EXPECT_THROW(accounts(), Error);
    const auto device = make<PlayedIPhone>();
    foundation::IosExtension::instance() = device;
    EXPECT_EQ(accounts()->getUserName(), "Anna ");
    EXPECT_EQ(accounts()->getDeviceId(), "4f2a");
    device->owner = "Ben's";
    device->id = {};
    EXPECT_EQ(accounts()->getUserName(), "Ben's");
    EXPECT_TRUE(accounts()->getDeviceId().isNone());

    device->id = "4f2a";
    const Platform phone(Platform::IOS);
    context.injector().map<IAccountManager>().toSingleton<IosAccountManager>();
    EXPECT_EQ(outcome([](SocialService& social) { social.auth("GUEST"); }), "on_auth_complete");
    device->id = {};
    EXPECT_TRUE(service()->isAuthorized()) << "or he couldn't sign out";
    foundation::IosExtension::instance() = make<foundation::IosExtension>();
}

} // namespace
