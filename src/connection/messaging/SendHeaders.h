#pragma once

#include <cstdint>

#include "kernel/Json.h"

namespace poker::connection {

// Named values that travel with a message. Texts go out as long strings, whole numbers as 32-bit integers,
// none as a void field.
class Headers {
public:
    // Replaces an earlier value.
    void addHeader(std::string_view key, Json value);
    void addHeaders(const Headers& headers);
    // None for a header that is missing.
    const Json& getHeader(std::string_view key) const noexcept { return headers_[key]; }
    // A JSON object; this is what goes on the wire.
    const Json& getHeaders() const noexcept { return headers_; }

private:
    Json headers_ = Json::object();
};

// The headers of a request. A copy is a set of its own.
class SendHeaders : public Headers {
public:
    static constexpr std::string_view METHOD_NAME = "method_name";

    static constexpr std::int32_t MSG_TYPE_REGISTER = 1;
    static constexpr std::int32_t MSG_TYPE_REQUEST = 2;
    static constexpr std::int32_t MSG_TYPE_KEEP_ALIVE = 4;

    // Throws an ArgumentError for a type that the server doesn't know.
    void setMessageType(std::int32_t type);
    void setMethodName(const Text& name) { addHeader(METHOD_NAME, name); }
    void setSocialNetType(const Text& realm) { addHeader("social_net_type", realm); }
    void setSessionId(const Text& id) { addHeader("session_id", id); }
    void setGlobalUserId(const Text& id) { addHeader("global_user_id_prop", id); }
    void setMagicId(const Text& id) { addHeader("magic_prop", id); }
    void setCorrelationID(const Text& id) { addHeader("correlation_id", id); }
};

} // namespace poker::connection
