#pragma once

#include "kernel/EventDispatcher.h"

namespace poker::inbox {

// What a phone tells of push messages.
struct PushNews {
    Text value;             // the token, or the code of an error
    Text action;            // the button that the player has chosen
    Text state;             // of the program as the message came
    bool isStartup = false; // the message has started the program
    Text payload;
};
class PushEvent final : public DataEvent {
public:
    using DataEvent::DataEvent;
    static constexpr EventName<PushEvent, PushNews> REGISTERING{"registration:registering"};
    static constexpr EventName<PushEvent, PushNews> REGISTERED{"registration:register:success"};
    static constexpr EventName<PushEvent, PushNews> TOKEN_CHANGED{"registration:changed"};
    static constexpr EventName<PushEvent, PushNews> REGISTER_FAILED{"registration:register:failed"};
    static constexpr EventName<PushEvent, PushNews> ERROR{"registration:error"};
    static constexpr EventName<PushEvent, PushNews> NOTIFICATION{"pushnotification:notification"};
    static constexpr EventName<PushEvent, PushNews> SELECTED{"pushnotification:notification:selected"};
    static constexpr EventName<PushEvent, PushNews> ACTION{"pushnotification:action"};
    static constexpr EventName<PushEvent> AUTHORISATION_CHANGED{"authorisation:changed"};
};

// The phone's own half: what it offers for push messages. Any call may throw.
class PushDevice : public EventDispatcher {
public:
    static constexpr const char* MESSAGING_SERVICE = "fcm";
    static constexpr const char* AUTHORISED = "authorised";
    static constexpr const char* NOT_DETERMINED = "not_determined"; // the player hasn't been asked
    static constexpr const char* DENIED = "denied";

    virtual void initializeCore() = 0;

    virtual void initializeFirebase() = 0;
    virtual bool isFirebaseSupported() const = 0;
    // Whether it has worked.
    virtual bool initializeFirebaseApp() = 0;

    virtual void initializePush() = 0;
    virtual bool isPushSupported() const = 0;
    virtual bool isServiceSupported(const char* service) const = 0;
    virtual void setUpService(const char* service) = 0;
    virtual Text authorisationStatus() const = 0;
    virtual void requestAuthorisation() = 0;
    virtual void registerDevice() = 0;

    virtual bool canOpenDeviceSettings() const = 0;
    virtual void openDeviceSettings() = 0;
    virtual bool canSubscribeToTopics() const = 0;
    virtual void subscribeToTopic(const Text& topic) = 0;
};

} // namespace poker::inbox
