#include "session/startup/StartupSteps.h"

#include <strings.h>

#include "assets/AssetUtil.h"
#include "assets/locales/DeviceService.h"
#include "assets/resources/BundleCommands.h"
#include "assets/resources/ResourceService.h"
#include "assets/resources/ResourcesModel.h"
#include "foundation/errors/StartupErrors.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/files/Application.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/text/StringUtil.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "foundation/tracking/IErrorTracker.h"
#include "market/billing/BillingFactory.h"
#include "player/user/PokerUserService.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserInfoService.h"
#include "runtime/HostingPage.h"
#include "session/AuthService.h"
#include "session/ServerAuthModel.h"
#include "session/SessionSteps.h"
#include "social/SocialModel.h"
#include "social/SocialService.h"
#include "theme/ApplicationModel.h"

namespace poker::session {

using foundation::ApplicationEvent;
using foundation::SocialEvent;
using foundation::SystemUtil;

void BootstrapInitPreloaderCommand::execute() {
    bus->raise(ApplicationEvent::CREATE_PRELOADER);
}

void CheckTechnicalWorksCommand::execute() {
    AsyncCommand::execute();
    const Ref<HostingPage>& page = HostingPage::current();
    const bool isMaintained = page && page->parameters.contains("technicalWorks") &&
                              foundation::StringUtil::parseBoolean(page->parameters["technicalWorks"]);
    logger->info("technicalWorks = {0}", isMaintained);
    if (isMaintained)
        return dispatchComplete(false,
                                make<foundation::ServerError>(foundation::ServerError::TECHNICAL_WORK));
    dispatchComplete(true);
}

void BootstrapMarketConfigCommand::execute() {
    injector->map<market::IInAppBillingManager>().toValue(market::BillingFactory::getManager());
}

void BootstrapSocialAuthCommand::execute() {
    AsyncCommand::execute();
    social->listen(SocialEvent::ON_AUTH_FROM_STORED_COMPLETE, this, &BootstrapSocialAuthCommand::onStoredEnd);
    social->listen(SocialEvent::ON_AUTH_FROM_STORED_ERROR, this, &BootstrapSocialAuthCommand::onStoredEnd);
    social->authFromStoredData();
}

void BootstrapSocialAuthCommand::onStoredEnd() {
    endSubscriptions();
    if (social->isAuthorized()) return finish(true);
    // The panel's buttons start the sign-in; here only its outcome counts.
    social->listen(SocialEvent::ON_AUTH_COMPLETE, this, [this] {
        bus->raise(ApplicationEvent::SOCIAL_COMPLETE_AUTH);
        finish(true);
    });
    social->listen(SocialEvent::ON_AUTH_ERROR, this, [this] {
        bus->raise(ApplicationEvent::SOCIAL_ERROR_AUTH);
        finish(false);
    });
    social->listen(SocialEvent::ON_AUTH_CANCEL, this,
                   [this] { bus->raise(ApplicationEvent::SOCIAL_CANCEL_AUTH); });
    bus->raise(ApplicationEvent::SHOW_SOCIAL_AUTH_PANEL, model->authTypes());
}

void BootstrapSocialAuthCommand::finish(bool isSignedIn) {
    endSubscriptions();
    logger->debug("complete: {0}", isSignedIn);
    if (!isSignedIn)
        return dispatchComplete(false, make<foundation::SocialError>(foundation::SocialError::USER_AUTH));
    tracker->setUserValue("socialRealm", social->realm());
    dispatchComplete(true);
}

void BootstrapGetMyUserSocialModelCommand::execute() {
    AsyncCommand::execute();
    social->getMyUserModel().then(
        bind(this,
             [this](const player::UserSocialModel& profile) {
                 tracker->setUserValue("socialId", profile.userIdSocial);
                 tracker->setUserValue("socialName", profile.firstName + " " + profile.lastName);
                 tracker->setUserValue("socialLink", profile.link);
                 dispatchComplete(true);
             }),
        bind(this, [this](const Ref<Error>& error) {
            logger->error("error {0}", error->text());
            dispatchComplete(false,
                             make<foundation::SocialError>(foundation::SocialError::GET_MY_USER_SOCIAL));
        }));
}

void BootstrapCreateNewUserSequenceCommand::prepare() {
    setAtomic(false);
    if (!auth->needCreatedUser()) return;
    user->isFirstGameSession = true;
    add<CreateNewUserCommand>();
    add<ServerAuthCommand>();
}

void CreateNewUserCommand::execute() {
    AsyncCommand::execute();
    // Guests show their name; players of a network choose to.
    users->createUser(*social->userSocialModel(), social->socialNetType() != "GUEST", 5, responder());
}

void BootstrapUpdateSocialProfileCommand::execute() {
    AsyncCommand::execute();
    users->updateSocialProfile(*social->userSocialModel(), 5, responder());
}
void BootstrapUpdateSocialProfileCommand::onError(const connection::OperationError& error) {
    logger->warn("Non critical error: {0}", error.text());
    dispatchComplete(true);
}
void BootstrapUpdateSocialProfileCommand::onTimeOut() {
    logger->warn("Non critical time out error");
    dispatchComplete(true);
}

void CheckAppVersionCommand::execute() {
    setLimit(3);
    ExecuteLimitCommand::execute();
}
void CheckAppVersionCommand::executeInternal() {
    users->getMobileVersion(responder(), 5);
}
void CheckAppVersionCommand::onResult(const AppVersionContract* answer) {
    if (!answer || answer->models.isNone()) return dispatchFail(failure());
    const bool isAndroid = SystemUtil::isAndroid() || SystemUtil::isAppEmulator();
    // Elsewhere no version is too old.
    const std::string platform = isAndroid ? "android" : SystemUtil::isIOS() ? "ios" : "";
    const int edition = foundation::EnvironmentUtil::gameVersionCode();
    const std::string name = edition == 1 ? platform : platform + "_v" + std::to_string(edition);
    const auto found = std::find_if(answer->models.begin(), answer->models.end(), [&](const auto& model) {
        return strcasecmp(model.mobileNet.c_str(), name.c_str()) == 0;
    });
    if (found == answer->models.end()) {
        logger->warn("appVersionModel not found");
        return dispatchComplete(true);
    }
    const int version = foundation::Test::isChangedVersionCode() ? foundation::Test::versionCode()
                                                                 : foundation::Application::versionCode();
    if (version < found->version)
        return dispatchComplete(false,
                                make<foundation::ServerError>(foundation::ServerError::VERSION_OUTDATED));
    dispatchComplete(true);
}
Any CheckAppVersionCommand::failure() const {
    return make<foundation::ServerError>(foundation::ServerError::SERVER_CONNECT);
}

void InitializeControlsCommand::execute() {
    AsyncCommand::execute();
    try {
        model->theme().initializeControls(*assets);
    } catch (const Error& error) {
        logger->fatal("The controls can't be dressed: {0}", error.text());
        return dispatchComplete(false,
                                make<foundation::AssetsError>(foundation::AssetsError::ASSETS_LOAD_ERROR));
    }
    dispatchComplete(true);
}

void BootstrapPrepareResourcesCommand::prepare() {
    setAtomic(false);
    add<assets::PrepareResourceDirectoryCommand>();
    add<assets::GetResourceConfigCommand>();
    add<assets::CheckSpaceAvailableCommand>();
    add<assets::LoadMainBundleCommand>().withPayloads(
        payload(onProgress.get()).withName("onProgressCallback"));
    add<InitializeControlsCommand>();
    add<assets::LoadLocaleLanguageCommand>()
        .withPayloads(texts_, payload(Text(device->currentLocaleCode())).withName("localeCode"))
        .withCompleteHandler(bind(this, &BootstrapPrepareResourcesCommand::onTexts));
}

void BootstrapPrepareResourcesCommand::onTexts(bool isLoaded) {
    if (isLoaded) locale->addLocaleData(texts_->stringLocaleData);
}

} // namespace poker::session
