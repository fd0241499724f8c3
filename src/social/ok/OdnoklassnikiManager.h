#pragma once

#include <functional>
#include <vector>

#include "kernel/EventDispatcher.h"
#include "kernel/Signal.h"

namespace poker::social {

// The native half of an extension: it takes calls by name, and answers by messages.
class ExtensionContext : public Object {
public:
    // Throws an EnvironmentError where there is no such extension. A phone's program and tests replace it.
    static std::function<Ref<ExtensionContext>(const std::string& id)> create;

    virtual void call(const std::string& operation, const std::vector<Text>& arguments) = 0;
    // What has happened, and what there is to say of it: it may hold keys.
    Signal<const std::string&, const std::string&> status;
};

struct OKAuthType {
    static constexpr const char* NATIVE_SSO = "NATIVE_SSO"; // by OK's own program on the device
    static constexpr const char* WEBVIEW_OAUTH = "WEBVIEW_OAUTH";
    static constexpr const char* ANY = "ANY";
    static bool isValid(std::string_view authType) {
        return authType == NATIVE_SSO || authType == WEBVIEW_OAUTH || authType == ANY;
    }
};

// What the phone's native extension for OK has answered, with its text.
class OdnoklassnikiEvent : public DataEvent {
public:
    using DataEvent::DataEvent;
    using Name = EventName<OdnoklassnikiEvent, Text>;

    static constexpr Name INIT_SUCCESS{"init_success"};
    static constexpr Name INIT_ERROR{"init_error"};
    static constexpr Name ON_LOGIN_SUCCESS{"on_login_success"};
    static constexpr Name ON_LOGIN_ERROR{"on_login_error"};
    static constexpr Name ON_LOGIN_CANCELED{"on_login_canceled"};
    static constexpr Name LOGOUT_SUCCESS{"logout_success"};
    static constexpr Name LOGOUT_ERROR{"logout_error"};
};

// The phone's native extension for OK.
class OdnoklassnikiManager final : public EventDispatcher {
public:
    static const Ref<OdnoklassnikiManager>& getInstance();
    // The next one is new.
    static void dispose();

    OdnoklassnikiManager();

    // Events tell what becomes of these.
    void init(const Text& appId, const Text& appPubKey) { context_->call("init", {appId, appPubKey}); }
    void login(const Text& scope, const std::string& authType);
    void logout() { context_->call("logout", {}); }

private:
    void onStatus(const std::string& level, const std::string& code);
    Ref<ExtensionContext> context_;
};

} // namespace poker::social
