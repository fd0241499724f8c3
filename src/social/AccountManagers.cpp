#include "social/AccountManagers.h"

#include <strings.h>

#include "foundation/device/Android.h"
#include "foundation/device/AndroidExtension.h"
#include "foundation/device/IosExtension.h"
#include "foundation/errors/Errors.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/text/Md5.h"

namespace poker::social {

using foundation::AndroidExtension;
using foundation::IosExtension;
using foundation::md5;

Text DevAccountManager::getUserName() {
    return properties->getProperty("localNickName").text();
}

Text AndroidAccountManager::getUserName() {
    const Text identity = AndroidExtension::getAccountIdentity(); // an e-mail address
    return identity.isNone() ? identity : Text(identity.substr(0, identity.find('@')));
}

Text AndroidAccountManager::getDeviceId() {
    if (!deviceId_.isNone()) return deviceId_;
    Text id;
    if (AndroidExtension::sdkInt() < foundation::Android::M) id = AndroidExtension::getDeviceImei();
    if (id.isNone()) id = AndroidExtension::getAndroidID();
    if (!id.isNone()) deviceId_ = md5(id);
    return deviceId_;
}

Text AndroidAccountManager::getOldDeviceID() {
    try {
        Text id = AndroidExtension::getSerialNumber();
        for (const char* placeholder : {"0123456789ABCDEF", "UNKNOWN"}) {
            if (strcasecmp(id.c_str(), placeholder) == 0) id = AndroidExtension::getAndroidID();
        }
        return id.isNone() ? id : Text(md5(id));
    } catch (const Error& error) {
        logger->fatal("getUniqueDeviceUID, error: {0}", error.text());
        return {};
    }
}

IosAccountManager::IosAccountManager() {
    if (!IosExtension::instance()->isSupported())
        throw foundation::EnvironmentError("The device tells nothing of itself");
}

// The device's name without its kind: "Anna iPhone" is Anna's.
Text IosAccountManager::getUserName() {
    constexpr std::string_view KIND = "iPhone";
    const Text name = IosExtension::instance()->name();
    const std::size_t kind = name.find(KIND);
    if (kind == std::string::npos) return name;
    return std::string(name).erase(kind, KIND.size());
}

Text IosAccountManager::getDeviceId() {
    try {
        return IosExtension::instance()->deviceId();
    } catch (...) {
        logger->error("getUniqueDeviceUID, error: {0}", currentError()->text());
        return {};
    }
}

} // namespace poker::social
