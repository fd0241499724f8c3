#include "assets/locales/DeviceService.h"

#include "foundation/platform/SystemUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/settings/SettingsManager.h"
#include "foundation/view/ViewUtil.h"

namespace poker::assets {

using foundation::Locale;
using foundation::SettingName;

const Locale* DeviceService::chooseLocale() const {
    if (const Locale* chosen = provider_->getLocaleByCode(settings->getSettingValue(SettingName::LANGUAGE)))
        return chosen;
    if (foundation::SystemUtil::webLaunch())
        return provider_->getLocaleByCode(properties->getProperty("socialNetType").text() == "VK" ? "ru"
                                                                                                  : "en");
    const Locale* preferred = provider_->determinePreferredLocale();
    return preferred ? preferred : provider_->getLocaleByCode("en");
}

void DeviceService::initializeLocale() {
    provider_ = foundation::LocaleProvider::ofApplication();
    current_ = chooseLocale()->code();
    foundation::GUIUtil::setLocale(currentLocale().language());
}

const Locale& DeviceService::currentLocale() const {
    if (!provider_) throw Error("The language has not been chosen yet");
    return *provider_->getLocaleByCode(current_);
}

void DeviceService::setCurrentLocaleByCode(const std::string& code) {
    if (!hasLocaleByCode(code)) throw ArgumentError("Invalid locale code: " + code);
    current_ = code;
}

} // namespace poker::assets
