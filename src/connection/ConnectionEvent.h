#pragma once

#include "kernel/Error.h"
#include "kernel/Event.h"

namespace poker::connection {

// What happens to the connection to the game server.
class ConnectionEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<ConnectionEvent> CONNECTED{"connected"};
    static constexpr EventName<ConnectionEvent> TIME_OUT{"connection_time_out"};
    static constexpr EventName<ConnectionEvent> ERROR{"connection_error"};
    static constexpr EventName<ConnectionEvent> CLOSE{"connection_close"};
    static constexpr EventName<ConnectionEvent, Json> PROVIDER_NOT_FOUND{
        "provider_not_found"}; // its name and the headers
    static constexpr EventName<ConnectionEvent, Ref<Error>> OPERATION_ERROR{
        "operation_error"}; // an OperationError
};

// A connection that doesn't come about.
class ConnectionError : public ErrorKind<ConnectionError> {
public:
    explicit ConnectionError(Text message = "", int id = 0) : ErrorKind(std::move(message), id) {}
};

} // namespace poker::connection
