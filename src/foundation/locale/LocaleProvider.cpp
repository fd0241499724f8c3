#include "foundation/locale/LocaleProvider.h"

#include "foundation/platform/SystemUtil.h"
#include "kernel/Error.h"
#include "runtime/Capabilities.h"

namespace poker::foundation {

Locale::Locale(std::string code, std::string name, std::vector<std::string> supportedLanguages)
    : code_(std::move(code)),
      name_(std::move(name)),
      supportedLanguages_(std::move(supportedLanguages)),
      parts_(partsOfLocale(code_)) {}

std::vector<std::string> Locale::getSupportedLanguages(
    const std::vector<std::string>& expectLanguages) const {
    return matchLocales(expectLanguages, supportedLanguages_);
}

Ref<LocaleProvider> LocaleProvider::ofApplication() {
    auto provider = make<LocaleProvider>();
    for (const Locale& locale : {
             Locale("ru", "Русский",
                    {"az", "hy", "be", "ka", "kk", "ky", "mo", "tg", "tk", "uz", "et", "lv", "lt", "uk"}),
             Locale("en", "English"),
             Locale("de", "Deutsch"),
             Locale("es", "Español"),
             Locale("tr", "Türk"),
             Locale("it", "Italiano"),
             Locale("fr", "Français"),
         })
        provider->addLocale(locale);
    return provider;
}

void LocaleProvider::addLocale(Locale locale) {
    if (hasLocaleByCode(locale.code())) throw ArgumentError("Locale already added: " + locale.code());
    locales_.push_back(std::move(locale));
}

const Locale* LocaleProvider::getLocaleByCode(std::string_view code) const {
    for (const Locale& locale : locales_) {
        if (locale.code() == code) return &locale;
    }
    return nullptr;
}

std::vector<std::string> LocaleProvider::getLocalesVector() const {
    std::vector<std::string> codes;
    for (const Locale& locale : locales_)
        codes.push_back(locale.code());
    return codes;
}

std::vector<std::string> LocaleProvider::getSystemLanguages(int limit) const {
    const Capabilities& device = Capabilities::current();
    if (!SystemUtil::isAppRuntime()) return {device.language}; // a web page is told no more
    std::vector<std::string> languages = device.languages;
    const std::size_t most = limit < 0 ? limit_ : limit;
    if (languages.size() > most) languages.resize(most);
    return languages;
}

const Locale* LocaleProvider::determinePreferredLocale() const {
    const std::vector<std::string> languages = getSystemLanguages();
    const std::vector<std::string> matches = matchLocales(languages, getLocalesVector());
    if (!matches.empty()) return getLocaleByCode(matches.front());
    for (const Locale& locale : locales_) {
        if (!locale.getSupportedLanguages(languages).empty()) return &locale;
    }
    return nullptr;
}

} // namespace poker::foundation
