#pragma once

#include "controls/Lists.h"
#include "controls/PanGestureSlider.h"
#include "inbox/ItemView.h"
#include "kit/Rows.h"
#include "mvc/Mediator.h"
#include "popup/frame/BaseView.h"

namespace poker::inbox {

// An item in the list. A swipe to either side puts it away.
class NotificationViewListItemRenderer final
    : public RowOf<NotificationViewListItemRenderer, Ref<Notification>> {
public:
    explicit NotificationViewListItemRenderer(Ref<InboxItems> items);

protected:
    void draw() override;
    void commitData() override;
    void letGo() override;

private:
    void run(const ItemContent::Action& action);
    void answer(int number);
    void close() { items_->close(item()); }
    void onPanBegin();
    void onPan();
    void onPanEnd(const controls::PanEvent& event);

    Ref<InboxItems> items_;
    ItemContent content_;
    Ref<ItemView> view_ = make<ItemView>();
    Ref<controls::PanGestureSlider> pan_ = make<controls::PanGestureSlider>(*this);
    Subject shown_{this}; // the item
};

// The page of the inbox itself, newest first.
class NotificationsView final : public popup::BaseView {
public:
    NotificationsView();

    // What the rows ask.
    void setItems(const Ref<InboxItems>& items);
    void addNotifications(const notifications::NotificationService::List& all) { shown_->reset(all); }
    void addNotification(const Ref<Notification>& item) { shown_->addAt(item, 0); }
    void removeNotification(const Ref<Notification>& item);
    const Ref<Items<Ref<Notification>>>& shown() const noexcept { return shown_; }
    controls::CustomList& list() const { return *list_; }

private:
    Ref<InboxItems> items_;
    Ref<controls::CustomList> list_;
    Ref<Items<Ref<Notification>>> shown_ = make<Items<Ref<Notification>>>();
};

// Follows the player's inbox.
class NotificationsViewMediator final : public Mediator {
public:
    void initialize() override;
    void destroy() override { view->addNotifications({}); } // nobody else is to see them

private:
    void checkEmpty();

    Inject<NotificationsView> view;
    Inject<InboxItems> items;
    Inject<notifications::NotificationService> notifications;
};

} // namespace poker::inbox
