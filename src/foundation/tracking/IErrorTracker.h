#pragma once

#include <string>
#include <string_view>

#include "kernel/Json.h"

namespace poker::foundation {

// Tells a service of ours which errors players run into.
class IErrorTracker {
public:
    virtual ~IErrorTracker() = default;

    // The address of our project at the service.
    virtual std::string apiKey() const = 0;
    virtual void setApiKey(std::string key) = 0;

    virtual void install() = 0;
    // What later reports tell of the player and the program. Never a secret.
    virtual void setUserValue(std::string_view field, const Json& value) = 0;
    virtual void log(const std::string& message) = 0;
    virtual void dispose() = 0;
};

} // namespace poker::foundation
