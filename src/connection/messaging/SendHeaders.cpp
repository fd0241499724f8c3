#include "connection/messaging/SendHeaders.h"

#include "kernel/Error.h"

namespace poker::connection {

void Headers::addHeader(std::string_view key, Json value) {
    headers_.set(key, std::move(value));
}

void Headers::addHeaders(const Headers& headers) {
    for (const auto& [key, value] : headers.getHeaders().members())
        addHeader(key, value);
}

void SendHeaders::setMessageType(std::int32_t type) {
    if (type != MSG_TYPE_REGISTER && type != MSG_TYPE_REQUEST && type != MSG_TYPE_KEEP_ALIVE)
        throw ArgumentError("Invalid message type: " + std::to_string(type));
    addHeader("message_type_prop", type);
}

} // namespace poker::connection
