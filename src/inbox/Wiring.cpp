#include "foundation/Wiring.h"

#include "foundation/platform/SystemUtil.h"
#include "inbox/Informers.h"
#include "inbox/NotificationsView.h"
#include "inbox/ReportsView.h"
#include "inbox/push/InitPushNotificationsCommand.h"
#include "inbox/push/PushNotificationsManager.h"

namespace poker::inbox {

void dressInbox(theme::Look& look);

void wire(foundation::Wiring& to) {
    to.classes.singletons<InboxItems>();
    to.classes.map<popup::Window<popup::InboxOpening>>().toSingleton<InboxWindow>();
    to.views.map<PopupNotificationView>().toMediator<InformerMediator<PopupNotificationView>>();
    to.views.map<PopupOnGameInformerView>().toMediator<OnGameInformerMediator>();
    to.views.map<NotificationsView>().toMediator<NotificationsViewMediator>();
    to.views.map<ReportsView>().toMediator<ReportsViewMediator>();
    to.looks.add(dressInbox);

    to.classes.singletons<FirebaseCore, PushNotificationsService>();
    if (foundation::SystemUtil::isMobile()) {
        to.classes.map<IPushNotificationsManager>().toSingleton<FirebasePushNotificationsManager>();
    } else {
        to.classes.map<IPushNotificationsManager>().toSingleton<MockPushNotificationsManager>();
    }
}

} // namespace poker::inbox
