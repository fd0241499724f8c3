#pragma once

#include "kernel/Record.h"

namespace poker::connection {

// What comes with the body of a delivered message.
struct MessageProperties {
    Text correlationId; // of the request that the message answers
    Json headers;       // an object; long strings are texts already, every number is a number

    RECORD_FIELDS(MessageProperties, correlationId, headers)
};

} // namespace poker::connection
