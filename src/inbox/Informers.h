#pragma once

#include "chat/PrivateChatService.h"
#include "inbox/NotificationBadge.h"
#include "notifications/NotificationEvent.h"
#include "notifications/NotificationService.h"
#include "popup/MultiViewMediator.h"
#include "popup/Windows.h"

namespace poker::game {
class CurrentGame;
}

// The windows of the player's inbox: one for the lobby, and one for a table, which tells of its hands too.
namespace poker::inbox {

class BaseNotificationPopupView : public popup::PopupMultiView<popup::InboxOpening> {
public:
    static constexpr const char* NOTIFICATIONS = "notifications.caption";
    static constexpr const char* REPORTS = "reports.caption";

    popup::InboxOpening data;
    void showPageOf(const popup::InboxOpening& opening);

    // How many items there are, on their tab.
    void addNotificationMarker(std::size_t count);
    void removeNotificationMarker() { removeIconByTab(NOTIFICATIONS); }

protected:
    explicit BaseNotificationPopupView(const std::vector<popup::TabItem>& tabs);

private:
    Ref<IconNotification> marker_;
};

class PopupNotificationView final : public BaseNotificationPopupView {
public:
    PopupNotificationView();
};

class PopupOnGameInformerView final : public BaseNotificationPopupView {
public:
    PopupOnGameInformerView();
};

template <class View>
class InformerMediator final : public popup::MultiViewMediator<View> {
public:
    void initialize() override {
        this->view->showPageOf(this->view->data);
        using notifications::NotificationEvent;
        this->bus->listen(NotificationEvent::ADDED_NEW_NOTIFICATION, this, &InformerMediator::mark);
        this->bus->listen(NotificationEvent::REMOVE_NOTIFICATION, this, &InformerMediator::mark);
        mark();
        noticePause_ = chats->pauseNotifications();
    }

private:
    void mark() {
        const std::size_t count = notifications->notifications().size();
        count > 0 ? this->view->addNotificationMarker(count) : this->view->removeNotificationMarker();
    }

    Inject<notifications::NotificationService> notifications;
    Inject<chat::PrivateChatService> chats;
    Ref<Object> noticePause_; // he sees for himself who writes to him
};

// Opens the one that belongs to where the player is. If it is open, it comes on top and turns its page.
class InboxWindow final : public Object, public popup::Window<popup::InboxOpening> {
public:
    void open(const popup::InboxOpening& opening, bool hidePrevPopups) override;
    bool isOpen() const override;

private:
    template <class View>
    void show(const popup::InboxOpening& opening, bool hidePrevPopups);

    Inject<popup::PopupManager, LATE> popups;
    Inject<game::CurrentGame> game;
};

} // namespace poker::inbox
