/*
 * Turns the name of a sign-in way into a ready ISocial, choosing the manager behind it by where
 * the program runs. The makers for VK, Facebook and OK read their ids and addresses from the
 * application properties, then branch on SystemUtil, and where neither a web nor a native manager
 * fits they fill in an ImplicitGrant and sign in through a PageManager. Google and the device's
 * own sign-in take no settings here. The table in getSocialInstanceByNetType() ties the names to
 * the makers, so a new network needs a maker and a row there.
 */
#include "social/networks/SocialImplFactory.h"

#include "foundation/errors/Errors.h"
#include "foundation/platform/SystemUtil.h"
#include "social/DeviceSocial.h"
#include "social/facebook/FacebookManagers.h"
#include "social/facebook/SocialFacebook.h"
#include "social/google/SocialGoogleMobile.h"
#include "social/networks/Inputs.h"
#include "social/networks/PageManager.h"
#include "social/ok/MobileOKManager.h"
#include "social/ok/SocialOdnoklassniki.h"
#include "social/vk/SocialVK.h"
#include "social/vk/VKManagers.h"

namespace poker::social {

using foundation::EnvironmentError;
using foundation::SystemUtil;

namespace {

// App ids and public keys are read with id(), which looks them up through registeredId and passes
// them on to need() with their key; operator[] hands over the plain text of a property.
struct Settings {
    explicit Settings(Injector& injector) : properties(injector.get<foundation::ApplicationProperties>()) {}
    Text operator[](const char* key) const { return properties->getProperty(key).text(); }
    Text id(const char* key) const { return need(registeredId(*properties, key), key); }
    Ref<foundation::ApplicationProperties> properties;
};

// VK, Facebook and OK share this step, so their page sign-ins differ just in the grant.
Ref<PageManager> pageOf(const ImplicitGrant& grant, Injector& injector) {
    return make<PageManager>(injector.get<Stage>("nativeStage"), injector.get<GpuStage>(), grant);
}

Ref<ISocial> makeVK(Injector& injector) {
    const Settings settings(injector);
    const Text id = settings.id("vk.appid");
    // Outside the app runtime VK gets a link to the game's page instead of a store link: with the
    // id 42 it is the site address followed by "app42". The addresses are joined without a
    // separator, so the setting has to end with its own slash.
    if (!SystemUtil::isAppRuntime())
        return injector.create<SocialVK>(make<WebVKManager>(), settings["vk.siteAddress"] + "app" + id);
    // iOS alone is singled out, so a desktop gets the Google Play link too.
    const Text store = settings[SystemUtil::isIOS() ? "appleAppStoreLink" : "googlePlayLink"];
    if (!SystemUtil::isDesktop())
        return injector.create<SocialVK>(make<MobileVKManager>(id, settings["vk.scope"]), store);
    const ImplicitGrant grant{.authEndpoint = settings["vk.oauthAddress"] + "authorize",
                              .clientId = id,
                              .redirectUri = settings["vk.oauthAddress"] + "blank.html",
                              .scope = settings["vk.scope"],
                              .parameters = {{"display", "mobile"}},
                              .refusal = "error=access_denied&error_reason=user_denied"};
    return injector.create<SocialVK>(pageOf(grant, injector), store);
}

// The mobile manager is created by the injector, while the web manager is made directly and needs
// neither the id nor the permissions.
Ref<ISocial> makeFacebook(Injector& injector) {
    const Settings settings(injector);
    const Text id = settings.id("fb.appid");
    const Text permissions = settings["fb.permissions"];
    if (!SystemUtil::isAppRuntime()) return injector.create<SocialFacebook>(make<WebFacebookManager>());
    if (!SystemUtil::isDesktop())
        return injector.create<SocialFacebook>(injector.create<MobileFacebookManager>(id, permissions));
    // Unlike the grants of VK and OK, this one leaves parameters and refusal at their defaults.
    const ImplicitGrant grant{.authEndpoint = settings["fb.siteAddress"] + "v2.8/dialog/oauth",
                              .clientId = id,
                              .redirectUri = settings["fb.redirectURI"],
                              .scope = permissions};
    return injector.create<SocialFacebook>(pageOf(grant, injector));
}

// The runtime is tested before a setting is read, so outside the app the error is about the
// runtime and not about a property. Just Android has the native manager here: iOS goes on to the
// page, as a desktop does.
Ref<ISocial> makeOK(Injector& injector) {
    if (!SystemUtil::isAppRuntime()) throw EnvironmentError(EnvironmentError::ONLY_APP_RUNTIME);
    const Settings settings(injector);
    const Text id = settings.id("ok.appid");
    const Text key = settings.id("ok.publicKey");
    if (SystemUtil::isAndroid())
        return injector.create<SocialOdnoklassniki>(make<MobileOKManager>(id, key, settings["ok.scope"]));
    const ImplicitGrant grant{.authEndpoint = settings["ok.oauthAddress"] + "oauth/authorize",
                              .clientId = id,
                              .redirectUri = settings["ok.apiAddress"] + "blank.html",
                              .scope = settings["ok.scope"],
                              .parameters = {{"layout", "m"}},
                              .refusal = "#error=access_denied"};
    return injector.create<SocialOdnoklassniki>(pageOf(grant, injector));
}

Ref<ISocial> makeGoogle(Injector& injector) {
    if (!SystemUtil::isAppRuntime()) throw EnvironmentError(EnvironmentError::ONLY_APP_RUNTIME);
    return injector.create<SocialGoogleMobile>();
}

Ref<ISocial> makeDevice(Injector& injector) {
    return injector.create<DeviceSocial>();
}

} // namespace

Ref<ISocial> SocialImplFactory::getSocialInstanceByNetType(const std::string& netType, Injector& injector) {
    static constexpr std::pair<const char*, Ref<ISocial> (*)(Injector&)> WAYS[] = {
        {"VK", makeVK},        {"OK", makeOK},        {"FB", makeFacebook}, {"GOOGLE_PLAY", makeGoogle},
        {"GUEST", makeDevice}, {"LOCAL", makeDevice},
    };
    // The name must match exactly, case included: "VK" finds its maker, "vk" ends in the Error
    // below. What a maker throws passes through to the caller.
    for (const auto& [name, build] : WAYS) {
        if (netType == name) return build(injector);
    }
    throw Error("There is no way to sign in with " + netType);
}

} // namespace poker::social
