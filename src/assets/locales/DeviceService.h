#pragma once

#include "foundation/locale/LocaleProvider.h"
#include "mvc/Injector.h"

namespace poker::foundation {
class ApplicationProperties;
class SettingsManager;
} // namespace poker::foundation

namespace poker::assets {

// Which language the program speaks.
class DeviceService : public Object {
public:
    // The player's choice, else the device's, else English.
    void initializeLocale();

    const foundation::Locale& currentLocale() const;
    const std::string& currentLocaleCode() const { return currentLocale().code(); }
    const std::vector<foundation::Locale>& locales() const { return provider_->locales(); }
    bool hasLocaleByCode(std::string_view code) const {
        return provider_ && provider_->hasLocaleByCode(code);
    }
    void setCurrentLocaleByCode(const std::string& code);

private:
    const foundation::Locale* chooseLocale() const;

    Inject<foundation::SettingsManager> settings;
    Inject<foundation::ApplicationProperties> properties;
    Ref<foundation::LocaleProvider> provider_;
    std::string current_;
};

} // namespace poker::assets
