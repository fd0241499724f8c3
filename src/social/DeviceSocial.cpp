#include "social/DeviceSocial.h"

#include "config/ApplicationProperties.h"
#include "foundation/errors/Errors.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/scrambling/Scrambling.h"
#include "foundation/text/StringUtil.h"

namespace poker::social {

using foundation::StringUtil;
using foundation::SystemUtil;

std::string DeviceSocial::realm() const {
    return SystemUtil::isDesktop() ? "LOCAL_MOBILE" : "GUEST";
}
std::string DeviceSocial::socialNetType() const {
    return SystemUtil::isDesktop() ? "LOCAL" : "GUEST";
}

Promise<AuthSocialData> DeviceSocial::auth() {
    const auto end = make<Deferred<AuthSocialData>>();
    const AuthSocialData data{
        .userId = accounts->getDeviceId(),
        .token = foundation::initialize(
            properties->getProperty(SystemUtil::isDesktop() ? "localAuthKey" : "guestAuthKey").text())};
    if (isAuthorized(data)) {
        end->resolve(data);
    } else {
        end->reject(make<Error>("The device has no id"));
    }
    return end->promise();
}

bool DeviceSocial::isAuthorized(const AuthSocialData& data) const {
    return StringUtil::isTextValid(data.userId) && data.userId == accounts->getDeviceId();
}

Promise<> DeviceSocial::authFromStoredData(const AuthSocialData& data) {
    const auto end = make<Deferred<>>();
    if (isAuthorized(data)) {
        end->resolve();
    } else {
        end->reject(make<Error>("The stored sign-in is another device's"));
    }
    return end->promise();
}

Promise<user::UserSocialModel> DeviceSocial::getMyUserModel() {
    const auto end = make<Deferred<user::UserSocialModel>>();
    const Text name = accounts->getUserName();
    user::UserSocialModel profile{.userIdSocial = accounts->getDeviceId(), .nickName = name};
    if (SystemUtil::isDesktop()) profile.firstName = profile.lastName = name;
    end->resolve(profile);
    return end->promise();
}

} // namespace poker::social
