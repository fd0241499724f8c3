#include "notifications/NotificationService.h"

#include <algorithm>

#include "foundation/events/ApplicationEvent.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/sound/SoundName.h"
#include "foundation/sound/SoundService.h"
#include "notifications/NotificationEvent.h"

namespace poker::notifications {

using foundation::ApplicationEvent;

void NotificationService::initialize() {
    const auto setSound = [this](bool isOn) { return bind(this, [this, isOn] { isSoundOn_ = isOn; }); };
    eventDispatcher->listen(ApplicationEvent::SHOW_SOCIAL_AUTH_PANEL, setSound(false));
    // Somebody else may sign in now. Until then the notices stay, even after the end of a session.
    eventDispatcher->listen(ApplicationEvent::SHOW_SOCIAL_AUTH_PANEL, this,
                            &NotificationService::removeAllNotification);
    eventDispatcher->listen(ApplicationEvent::CREATE_LOBBY, setSound(true));
    eventDispatcher->listen(ApplicationEvent::CREATE_GAME, setSound(true));
}

void NotificationService::showNew(const Ref<Notification>& item) {
    item->shareButtonAvailable = foundation::SystemUtil::isDesktopOS();
    showNotification(item);
}

void NotificationService::showNotification(const Ref<Notification>& item) {
    logger->debug("showNotification: {0}", item);
    notifications_.insert(notifications_.begin(), item);
    eventDispatcher->raise(NotificationEvent::ADDED_NEW_NOTIFICATION, item);
    if (isSoundOn_)
        foundation::SoundService::getInstance()->playSound(foundation::SoundName::NOTIFICATION, 0, false,
                                                           false);
}

void NotificationService::removeNotification(const Ref<Notification>& notification) {
    const Ref<Notification> item = notification; // copied: the argument may be an element of the list
    if (std::erase(notifications_, item) == 0) return;
    item->onRemove();
    eventDispatcher->raise(NotificationEvent::REMOVE_NOTIFICATION, item);
}

void NotificationService::removeAllNotification() {
    while (!notifications_.empty())
        removeNotification(notifications_.front());
}

} // namespace poker::notifications
