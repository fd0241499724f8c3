/*
 * Declares the names under which keep-alive results and session loss are raised. None of them
 * declares a data type, and their strings differ, so listeners can tell them apart.
 */
#pragma once

#include "kernel/Event.h"

namespace poker::connection {

// Keep-alive outcomes and session loss.
class ServerEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<ServerEvent> KEEP_ALIVE_RESPONSE{"keep_alive_response"};
    static constexpr EventName<ServerEvent> KEEP_ALIVE_ERROR{"keep_alive_error"};
    static constexpr EventName<ServerEvent> KEEP_ALIVE_TIME_OUT{"keep_alive_time_out"};
    static constexpr EventName<ServerEvent> INVALID_SESSION{"invalid_session"};
    static constexpr EventName<ServerEvent> DESTROY_SESSION{"destroy_session"};
};

} // namespace poker::connection
