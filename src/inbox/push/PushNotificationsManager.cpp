#include "inbox/push/PushNotificationsManager.h"

#include "foundation/platform/SystemUtil.h"
#include "foundation/promises/Promises.h"

namespace poker::inbox {

Promise<> MockPushNotificationsManager::init() {
    return foundation::fulfilled();
}

Promise<Text> MockPushNotificationsManager::requestTokenId() {
    return foundation::fulfilled<Text>(Text());
}

Promise<> FirebasePushNotificationsManager::init() {
    try {
        device->initializeCore();
        device->initializePush();
        return foundation::fulfilled();
    } catch (...) {
        return foundation::rejected(currentError());
    }
}

Promise<Text> FirebasePushNotificationsManager::requestTokenId() {
    if (!request_ || request_->isRejected()) {
        registration_.renew();
        authorisation_.renew();
        isRefused_ = false;
        request_ = make<Deferred<Text>>();
        guarded(&FirebasePushNotificationsManager::start);
    } else if (isRefused_) {
        guarded(&FirebasePushNotificationsManager::onAuthorisation);
    }
    return request_->promise();
}

// A phone that throws ends the request.
void FirebasePushNotificationsManager::guarded(void (FirebasePushNotificationsManager::*step)()) {
    try {
        (this->*step)();
    } catch (...) {
        request_->reject(currentError());
    }
}

void FirebasePushNotificationsManager::start() {
    if (!device->isPushSupported()) throw Error("PushNotifications is not supported");
    if (!device->isServiceSupported(PushDevice::MESSAGING_SERVICE))
        throw Error("Notifications service is not supported");
    device->setUpService(PushDevice::MESSAGING_SERVICE);
    const Text status = device->authorisationStatus();
    const bool isAsking = foundation::SystemUtil::isIOS() &&
                          (status == PushDevice::NOT_DETERMINED || status == PushDevice::DENIED);
    if (!isAsking && status != PushDevice::AUTHORISED) throw Error("Invalid service status: " + status);
    if (isAsking) {
        authorisation_.listen(*device.get(), PushEvent::AUTHORISATION_CHANGED,
                              [this] { guarded(&FirebasePushNotificationsManager::onAuthorisation); });
    }
    onAuthorisation();
}

// A player who has refused sees the phone's settings once. Whenever he allows it there, it goes on.
void FirebasePushNotificationsManager::onAuthorisation() {
    const Text status = device->authorisationStatus();
    if (status == PushDevice::AUTHORISED) {
        authorisation_.renew();
        isRefused_ = false;
        registerDevice();
    } else if (status == PushDevice::NOT_DETERMINED) {
        if (!isRefused_) device->requestAuthorisation();
    } else if (status == PushDevice::DENIED && !std::exchange(isRefused_, true)) {
        if (device->canOpenDeviceSettings()) device->openDeviceSettings();
    }
}

void FirebasePushNotificationsManager::registerDevice() {
    const Ref<PushDevice> phone = device.get();
    const auto listen = [&](const auto& name, auto handler) {
        registration_.listen(*phone, name, std::move(handler));
    };
    listen(PushEvent::REGISTERING, [this] { logger->debug("Registration started"); });
    listen(PushEvent::REGISTERED, [this](const PushNews& news) {
        onToken(news);
        logger->debug("Registration succeeded");
    });
    listen(PushEvent::TOKEN_CHANGED, [this](const PushNews& news) {
        onToken(news);
        logger->debug("Registration ID has changed");
    });
    listen(PushEvent::REGISTER_FAILED,
           [this](const PushNews& news) { fail("Registration failed: ", news.value); });
    listen(PushEvent::ERROR, [this](const PushNews& news) { fail("Registration error: ", news.value); });
    for (const auto& name : {PushEvent::NOTIFICATION, PushEvent::SELECTED}) {
        listen(name, [this, type = Text(std::string(name.name))](const PushNews& news) {
            logger->debug("{0}: {1}, {2}, {3}", type, news.state, news.isStartup, news.payload);
        });
    }
    listen(PushEvent::ACTION, [this](const PushNews& news) {
        logger->debug("pushnotification:action: {0}, {1}, {2}, {3}", news.action, news.state, news.isStartup,
                      news.payload);
    });
    phone->registerDevice();
}

void FirebasePushNotificationsManager::onToken(const PushNews& news) {
    token_ = news.value;
    request_->resolve(token_);
}

void FirebasePushNotificationsManager::fail(const std::string& what, const Text& code) {
    const std::string text = what + std::string(code);
    logger->error(text);
    request_->reject(make<Error>(text));
}

void FirebasePushNotificationsManager::subscribeToTopics(const Text& topic) {
    if (!device->canSubscribeToTopics()) return logger->error("subscribe not available");
    device->subscribeToTopic(topic);
}

Promise<> FirebaseCore::init() {
    if (initialization_ && !initialization_->isRejected()) return initialization_->promise();
    initialization_ = make<Deferred<>>();
    try {
        device->initializeCore();
        device->initializeFirebase();
        if (!device->isFirebaseSupported()) throw Error("Firebase is not supported");
        if (!device->initializeFirebaseApp()) throw Error("Firebase init unsuccessful");
        initialization_->resolve();
    } catch (...) {
        initialization_->reject(currentError());
    }
    return initialization_->promise();
}

} // namespace poker::inbox
