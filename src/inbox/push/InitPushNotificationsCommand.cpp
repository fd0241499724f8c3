#include "inbox/push/InitPushNotificationsCommand.h"

#include "bonus/BonusService.h"
#include "bonus/popups/PopupDailyBonusView.h"
#include "connection/providers/PokerUserProvider.h"
#include "foundation/platform/SystemUtil.h"
#include "inbox/push/PushNotificationsManager.h"
#include "popup/PopupManager.h"
#include "social/ISocialService.h"

namespace poker::inbox {

namespace {
constexpr double SECONDS = 5;
}

void InitPushNotificationsCommand::execute() {
    core->init().then(
        bind(this, &InitPushNotificationsCommand::requestToken),
        bind(this, [this](const Ref<Error>& error) { fail("Firebase init error: {0}", error); }));
}

void InitPushNotificationsCommand::requestToken() {
    logger->debug("Firebase init complete");
    push->init();
    push->requestTokenId().then(
        bind(this, &InitPushNotificationsCommand::send),
        bind(this, [this](const Ref<Error>& error) { fail("Get token error: {0}", error); }));
}

void InitPushNotificationsCommand::send(const Text& token) {
    if (!foundation::StringUtil::isTextValid(token)) {
        logger->warn("token is invalid");
        return dispatchComplete(true);
    }
    logger->debug("The token is being sent");
    using foundation::SystemUtil;
    const char* os = SystemUtil::isIOS() ? "IOS" : SystemUtil::isAndroid() ? "ANDROID" : "PC";
    const connection::Responder<> responder{bind(this,
                                                 [this](const Json*) {
                                                     logger->debug("updateToken complete");
                                                     dispatchComplete(true);
                                                 }),
                                            bind(this,
                                                 [this](const connection::OperationError& error) {
                                                     fail("updateToken error: {0}", error.text());
                                                 }),
                                            bind(this, [this] { fail("updateToken time out", {}); })};
    provider->updateToken(social->realm(), token, os).addResponder(responder).timeOut(SECONDS).execute();
}

void InitPushNotificationsCommand::fail(const char* message, const Any& error) {
    logger->error(message, error);
    dispatchComplete(false);
}

void PushNotificationsService::start() {
    using foundation::SystemUtil;
    if (SystemUtil::isAndroid()) init();
    if (!SystemUtil::isIOS()) return;
    dailyBonus_.renew();
    dailyBonus_.listen(*popups.get(), popup::PopupEvent::CLOSE, [this](const popup::PopupEvent& event) {
        if (event.popupClass == typeid(bonus::PopupDailyBonusView) && bonuses->daily()->currentDay() > 1)
            init();
    });
}

} // namespace poker::inbox
