#pragma once

#include "kernel/Callback.h"
#include "mvc/Injector.h"

namespace poker {
class HttpCall;
class HttpClient;
} // namespace poker

namespace poker::foundation {

// The address under which the internet sees this device; the ad network wants it. One for the whole run.
class PublicIPAddress : public Object {
public:
    // Asks a web service that answers with the caller's address as plain text. A lookup under way is given
    // up. The callback gets none when the lookup fails.
    void getIP(const std::string& serviceUrl, Callback<const Text&> onComplete = {});

    // None until a lookup has succeeded, and again from the start of the next.
    const Text& IP() const { return ip_; }

private:
    Inject<HttpClient> http_;
    Ref<HttpCall> lookup_;
    Text ip_;
};

} // namespace poker::foundation
