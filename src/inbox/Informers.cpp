#include "inbox/Informers.h"

#include "game/flow/CurrentGame.h"
#include "inbox/NotificationsView.h"
#include "inbox/ReportsView.h"

namespace poker::inbox {

using popup::TabItem;

namespace {

// Of the stage's height, in percent.
constexpr assets::Size WIDTH{130, 100};
constexpr assets::Size HEIGHT{86, 70};

TabItem notificationsTab() {
    return PopupNotificationView::page<NotificationsView>(
        {.type = BaseNotificationPopupView::NOTIFICATIONS,
         .titleLocaleTag = "popups.onGameInformer.notifications.caption",
         .defaultIconTexture = "button_icon_notifications"});
}
TabItem chatTab() {
    return PopupNotificationView::page<chat::ChatView>(
        {.type = chat::ChatView::CAPTION,
         .titleLocaleTag = "popups.onGameInformer.chat.caption",
         .defaultIconTexture = "button_icon_chat"});
}
TabItem reportsTab() {
    return PopupNotificationView::page<ReportsView>(
        {.type = BaseNotificationPopupView::REPORTS,
         .titleLocaleTag = "popups.onGameInformer.reports.caption",
         .defaultIconTexture = "button_icon_report"});
}
TabItem privateChatTab() {
    return PopupNotificationView::page<chat::PrivateChatView>(
        {.type = chat::PrivateChatView::CAPTION,
         .titleLocaleTag = "popups.onGameInformer.privatechat.caption",
         .defaultIconTexture = "button_icon_privateChat"});
}

} // namespace

BaseNotificationPopupView::BaseNotificationPopupView(const std::vector<TabItem>& tabs) {
    setSize(SHP(WIDTH), SHP(HEIGHT));
    setTabPanelVerticalAlign(VerticalAlign::JUSTIFY);
    setSidePanelDataProvider(tabs);
}

void BaseNotificationPopupView::showPageOf(const popup::InboxOpening& opening) {
    showViewByType(opening.openPage.empty() ? NOTIFICATIONS : std::string(opening.openPage), opening);
}

void BaseNotificationPopupView::addMarker(const char* tab, const std::string& label) {
    const auto marker = make<IconNotification>();
    marker->setLabelText(label);
    addIconByTab(tab, marker);
}

PopupNotificationView::PopupNotificationView()
    : BaseNotificationPopupView({notificationsTab(), privateChatTab()}) {}

PopupOnGameInformerView::PopupOnGameInformerView()
    : BaseNotificationPopupView({notificationsTab(), chatTab(), reportsTab(), privateChatTab()}) {}

void InboxWindow::open(const popup::InboxOpening& opening, bool hidePrevPopups) {
    *game ? show<PopupOnGameInformerView>(opening, hidePrevPopups)
          : show<PopupNotificationView>(opening, hidePrevPopups);
}

template <class View>
void InboxWindow::show(const popup::InboxOpening& opening, bool hidePrevPopups) {
    const Ref<View> open = popups->getPopup<View>();
    if (!open) return popups->showPopup<View>(opening, hidePrevPopups);
    popups->movePopupInstanceOnTop(*open);
    open->showPageOf(opening);
}

bool InboxWindow::isOpen() const {
    return popups->isPopupShowing<BaseNotificationPopupView>();
}

} // namespace poker::inbox
