#pragma once

#include "inbox/push/PushDevice.h"
#include "kernel/Promise.h"
#include "kernel/Subject.h"
#include "mvc/ILogger.h"
#include "mvc/Injector.h"

namespace poker::inbox {

// Registers the device for push messages.
class IPushNotificationsManager {
public:
    virtual ~IPushNotificationsManager() = default;
    virtual Promise<> init() = 0;
    // The device's token: what the server reaches it by. None where there are no push messages.
    virtual Promise<Text> requestTokenId() = 0;
    virtual void subscribeToTopics(const Text& topic) = 0;
    virtual Text token() const = 0;
};

// Desktops and browsers.
class MockPushNotificationsManager final : public Object, public IPushNotificationsManager {
public:
    Promise<> init() override;
    Promise<Text> requestTokenId() override;
    void subscribeToTopics(const Text&) override {}
    Text token() const override { return {}; }
};

// Phones. One registration serves the whole run; only a failed one is tried anew.
class FirebasePushNotificationsManager final : public Object, public IPushNotificationsManager {
public:
    Promise<> init() override;
    Promise<Text> requestTokenId() override;
    void subscribeToTopics(const Text& topic) override;
    Text token() const override { return token_; }

private:
    void guarded(void (FirebasePushNotificationsManager::*step)());
    void start();
    void onAuthorisation();
    void registerDevice();
    void onToken(const PushNews& news);
    void fail(const std::string& what, const Text& code);

    Inject<PushDevice, LATE> device;
    Inject<ILogger> logger;
    Ref<Deferred<Text>> request_;
    Text token_;
    bool isRefused_ = false; // by the player
    Subject registration_{this};
    Subject authorisation_{this};
};

// What all services of the phone's messaging need first; once for the whole run, unless it fails.
class FirebaseCore final : public Object {
public:
    Promise<> init();

private:
    Inject<PushDevice, LATE> device;
    Ref<Deferred<>> initialization_;
};

} // namespace poker::inbox
