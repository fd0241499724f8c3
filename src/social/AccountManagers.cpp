#include "social/AccountManagers.h"

#include <strings.h>

#include "foundation/device/Android.h"
#include "foundation/device/AndroidExtension.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/text/Md5.h"

namespace poker::social {

using foundation::AndroidExtension;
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

} // namespace poker::social
