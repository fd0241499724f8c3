#include "connection/messaging/OperationError.h"

#include "foundation/logging/Redaction.h"

namespace poker::connection {

OperationError::OperationError(int id, Text message, Json headers, std::string body)
    : ErrorKind(std::move(message), id), headers_(std::move(headers)), body_(std::move(body)) {
    if (!isValidErrorId(id)) throw ArgumentError("Invalid error id: " + std::to_string(id));
}

std::string OperationError::text() const {
    return foundation::redacted("errorID: " + std::to_string(errorID()) + ", message: " + message() +
                                ", headers: " + toJson(headers_) + ", body: " + body_);
}

} // namespace poker::connection
