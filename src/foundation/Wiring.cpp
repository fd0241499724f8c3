#include "foundation/Wiring.h"

#include "foundation/device/PublicIPAddress.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/logging/LocaleLogManager.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/settings/SettingsManager.h"
#include "foundation/tracking/ErrorTrackerFactory.h"
#include "runtime/HttpClient.h"

namespace poker::foundation {

void wire(Wiring& to) {
    to.classes.singletons<ApplicationProperties, HttpClient, PublicIPAddress, SettingsManager>();
    to.classes.map<ILocaleUtil>().toInstance(&LocaleUtil::getInstance);
    to.classes.map<LocaleLogManager>().toInstance(&LocaleLogManager::getInstance);
    to.classes.map<IErrorTracker>().toInstance(&ErrorTrackerFactory::getManager);
}

} // namespace poker::foundation
