#pragma once

#include "kernel/Event.h"

namespace poker::social {

// Social sign-in and logout.
class SocialEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<SocialEvent> ON_AUTH_COMPLETE{"on_auth_complete"};
    static constexpr EventName<SocialEvent> ON_AUTH_ERROR{"on_auth_error"};
    static constexpr EventName<SocialEvent> ON_AUTH_CANCEL{"on_auth_cancel"};
    static constexpr EventName<SocialEvent> ON_AUTH_FROM_STORED_COMPLETE{"on_auth_from_stored_complete"};
    static constexpr EventName<SocialEvent> ON_AUTH_FROM_STORED_ERROR{"on_auth_from_stored_error"};
    static constexpr EventName<SocialEvent> ON_USER_LOGOUT{"on_user_logout"};
};

} // namespace poker::social
