#pragma once

#include "chat/GameChatService.h"
#include "chat/PrivateChatService.h"
#include "chat/view/ChatView.h"
#include "chat/view/PrivateChatView.h"
#include "inbox/TabBadge.h"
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

    // A badge on the tab, with a count or without one.
    void addMarker(const char* tab, const std::string& label = {});

protected:
    explicit BaseNotificationPopupView(const std::vector<popup::TabItem>& tabs);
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
class InformerMediator : public popup::MultiViewMediator<View> {
public:
    void initialize() override {
        this->view->showPageOf(this->view->data);
        using notifications::NotificationEvent;
        this->bus->listen(NotificationEvent::ADDED_NEW_NOTIFICATION, this, &InformerMediator::markItems);
        this->bus->listen(NotificationEvent::REMOVE_NOTIFICATION, this, &InformerMediator::markItems);
        markItems();
        followChat(*chats, chat::PrivateChatView::CAPTION);
        noticePause_ = chats->pauseNotifications();
    }

protected:
    // Its tab has a dot while there is something unread.
    template <class Chat>
    void followChat(Chat& unread, const char* tab) {
        const auto mark = [this, &unread, tab] {
            unread.unreadMessageCount() > 0 ? this->view->addMarker(tab) : this->view->removeIconByTab(tab);
        };
        unread.unreadChanged.add(bind(this, mark));
        mark();
    }

private:
    void markItems() {
        const char* tab = BaseNotificationPopupView::NOTIFICATIONS;
        const std::size_t count = notifications->notifications().size();
        count > 0 ? this->view->addMarker(tab, std::to_string(count)) : this->view->removeIconByTab(tab);
    }

    Inject<notifications::NotificationService> notifications;
    Inject<chat::PrivateChatService> chats;
    Ref<Object> noticePause_; // he sees for himself who writes to him
};

class OnGameInformerMediator final : public InformerMediator<PopupOnGameInformerView> {
public:
    void initialize() override {
        InformerMediator::initialize();
        followChat(*tableChat, chat::ChatView::CAPTION);
    }

private:
    Inject<chat::GameChatService> tableChat;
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
