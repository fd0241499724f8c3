#pragma once

#include <vector>

#include "foundation/models/Model.h"
#include "notifications/Notification.h"

namespace poker::notifications {

// The player's inbox, newest first.
//
//     notifications->addNotification<NotificationNewLevel>(level);
class NotificationService final : public foundation::Model {
public:
    using List = std::vector<Ref<Notification>>;

    void initialize() override;

    // A listed item of the same type may take the new one in.
    template <class T, class... Values>
    void addNotification(Values&&... values) {
        const Ref<T> item = injector->create<T>(std::forward<Values>(values)...);
        for (const Ref<Notification>& listed : List(notifications_)) {
            if (const Ref<T> same = listed.as<T>(); same && same->merge(*item)) return;
        }
        showNew(item);
    }
    void showNotification(const Ref<Notification>& item);
    void removeNotification(const Ref<Notification>& item);
    void removeAllNotification();

    // The first one of the type that the key stands for, or none.
    template <class T>
    Ref<T> getNotification(const Any& key) const {
        for (const Ref<Notification>& listed : notifications_) {
            if (const Ref<T> item = listed.as<T>(); item && item->compareTo(key)) return item;
        }
        return {};
    }
    const List& notifications() const noexcept { return notifications_; }
    // Whether the buttons to the inbox bear a mark.
    bool hasNews(std::size_t unreadMessages) const { return unreadMessages > 0 || !notifications_.empty(); }

private:
    void showNew(const Ref<Notification>& item);

    List notifications_;
    bool isSoundOn_ = false; // once the player sees the lobby or a table
};

} // namespace poker::notifications
