#pragma once

#include "kernel/Event.h"

namespace poker::notifications {

class Notification;

// In-game notifications.
class NotificationEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<NotificationEvent, Ref<Notification>> ADDED_NEW_NOTIFICATION{
        "added_new_notification"};
    static constexpr EventName<NotificationEvent, Ref<Notification>> REMOVE_NOTIFICATION{
        "remove_notification"};
};

} // namespace poker::notifications
