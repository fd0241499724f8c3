#pragma once

#include "chat/records/ChatContracts.h"

namespace poker {

// What somebody has said, as the server pushes it. Players are called by their ids.
inline std::string chatLine(const std::string& id, const std::string& text, const std::string& from,
                            const std::string& to = {}) {
    chat::ChatMessageContract line{.id = id,
                                   .message = text,
                                   .timestamp = "2017-01-01T00:00:00Z",
                                   .sender = player::UserBasicContract{from, from}};
    if (!to.empty()) line.receiver = player::UserBasicContract{to, to};
    return toJson(line);
}

} // namespace poker
