#pragma once

#include "kernel/Callback.h"
#include "kernel/Error.h"

namespace poker::connection {

// The failure of a request, a push or a subscription.
class OperationError : public ErrorKind<OperationError> {
public:
    static constexpr int UNKNOWN_ERROR = 1;
    static constexpr int NOT_CONNECTED = 2;
    static constexpr int FAIL_PARSE_DATA = 3;
    static constexpr int INVALID_SESSION = 4;
    static constexpr int ERROR_STATUS = 5;
    static constexpr int ERROR_PROCESSOR = 6;
    static constexpr int ERROR_SUBSCRIBE = 7;
    static constexpr int ALREADY_SUBSCRIBE = 8;

    // The headers and the body are those of the answer that failed.
    explicit OperationError(int id, Text message = "", Json headers = {}, std::string body = "");

    static bool isValidErrorId(int id) noexcept { return id >= UNKNOWN_ERROR && id <= ALREADY_SUBSCRIBE; }
    // Trying again is no use before the connection is back.
    bool isConnectionError() const noexcept {
        return errorID() == NOT_CONNECTED || errorID() == INVALID_SESSION;
    }
    // An answer has come, but nobody could read it: what was asked for may be done.
    bool isUnreadableAnswer() const noexcept {
        return errorID() == FAIL_PARSE_DATA || errorID() == ERROR_PROCESSOR;
    }

    const Json& headers() const noexcept { return headers_; }
    const std::string& body() const noexcept { return body_; }
    std::string text() const override;

private:
    Json headers_;
    std::string body_;
};

} // namespace poker::connection
