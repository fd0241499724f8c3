#include "social/facebook/FacebookManagers.h"

#include "foundation/errors/Errors.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/promises/Mapped.h"
#include "foundation/text/Md5.h"
#include "foundation/text/StringUtil.h"
#include "foundation/utils/Random.h"
#include "runtime/HostingPage.h"
#include "social/api/ExternalApiRequest.h"
#include "social/facebook/FacebookExtension.h"
#include "social/facebook/FacebookResponseDataParser.h"
#include "social/networks/Inputs.h"

namespace poker::social {

using foundation::StringUtil;

namespace {

constexpr double SIXTY_DAYS_AND_MORE = 5'256'000; // seconds

FacebookExtension& phone() {
    return *FacebookExtension::instance();
}

Ref<ExternalApiRequest> dialog(const Json::Object& parameters) {
    return make<ExternalApiRequest>("callFBUI", std::vector<Json>{Json(parameters)});
}

} // namespace

Promise<AuthSocialData> WebFacebookManager::login() {
    return foundation::fulfilled<AuthSocialData>(
        AuthSocialData{.userId = need(HostingPage::parameter("userID"), "userID"),
                       .token = need(HostingPage::parameter("accessToken"), "accessToken")});
}

Promise<> WebFacebookManager::wallPost(const WallPost& post) {
    const std::string picture = pictureOf(post);
    return dialog({{"method", "share"},
                   {"redirect_uri", need(post.appLink, "appLink")},
                   {"quote", need(post.message, "message")},
                   {"href", picture}})
        ->setResponseDataParser(make<FacebookShareDialogResponseDataParser>())
        .executeWithPromise();
}

Promise<Json> WebFacebookManager::showPay(const Text& product) {
    const double moment = Loop::current().wallTime() + foundation::Random::getNumber(0, 1);
    return dialog({{"method", "pay"},
                   {"action", "purchaseitem"},
                   {"product", product},
                   {"quantity", 1},
                   {"quantity_min", 1},
                   {"quantity_max", 1},
                   {"request_id", foundation::md5(std::string(Json(moment).text()))}})
        ->setResponseDataParser(make<FacebookPayDialogResponseDataParser>())
        .executeWithPromise();
}

Promise<> MobileFacebookManager::init() {
    if (!phone().initialize()) throw foundation::EnvironmentError("The device doesn't support Facebook");
    phone().initializeApp(appId_);
    return foundation::fulfilled();
}

Promise<AuthSocialData> MobileFacebookManager::login() {
    init();
    const List<Text> permissions = StringUtil::split(permissions_, ',');
    return foundation::mapped(phone().openSession({permissions.begin(), permissions.end()}),
                              unowned([](const FacebookAccessToken& token) {
                                  return AuthSocialData{.userId = token.userId,
                                                        .token = token.token,
                                                        .expiresInSeconds = SIXTY_DAYS_AND_MORE};
                              }));
}

void MobileFacebookManager::logout() {
    phone().closeSession().otherwise(unowned([logger = logger.ref()](const Ref<Error>& error) {
        logger->error("logout error: {0}", error->text());
    }));
}

Promise<> MobileFacebookManager::wallPost(const WallPost& post) {
    const std::string picture = pictureOf(post);
    return phone().share(
        {.title = foundation::LocaleUtil::getInstance()->getPhrase("common.words.applicationName"),
         .quote = need(post.message, "message"),
         .imageUrl = picture,
         .contentUrl = need(post.appLink, "applink")});
}

} // namespace poker::social
