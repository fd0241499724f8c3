#include "assets/locales/LocaleCommands.h"

#include "assets/locales/DeviceService.h"
#include "assets/resources/CacheCommands.h"
#include "assets/resources/ResourceService.h"
#include "assets/resources/ResourcesModel.h"
#include "foundation/errors/StartupErrors.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/events/TransitionEvent.h"
#include "foundation/files/FileLoader.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/settings/SettingsManager.h"
#include "foundation/view/ViewUtil.h"
#include "popup/ClearPopupsCommand.h"
#include "popup/IPromptManager.h"
#include "runtime/Files.h"

namespace poker::assets {

using foundation::ApplicationEvent;
using foundation::AssetsError;
using foundation::LocaleUtil;
using foundation::TransitionEvent;

void BootstrapLoadPreloaderLocaleCommand::execute() {
    device->initializeLocale();
    const std::string& code = device->currentLocaleCode();
    logger->debug("execute: {0}", code);
    try {
        const Maybe<std::string> texts = readFile(ResourceService::preloaderLocaleFile());
        if (!texts) throw Error("The file is missing");
        locale->addLocaleData(LocaleUtil::sectionOf(*texts, code));
    } catch (const Error& error) {
        logger->error("preloader text is not valid, locale: {0}, error: {1}", code, error.text());
    }
}

void LoadLocaleFileCommand::fail(const std::string& reason) {
    logger->error("locale fail: {0}", reason);
    loader_ = nullptr;
    dispatchComplete(false, make<AssetsError>(AssetsError::ASSETS_LOAD_ERROR, Any(), reason));
}

void LoadLocaleFileCommand::execute() {
    logger->debug("execute: {0}", file.get());
    const std::filesystem::path path = resources->getResFileByPath(file);
    if (!std::filesystem::exists(path)) return fail("Locale file '" + file.get() + "' not exists");
    loader_ = make<foundation::FileLoader>();
    loader_->load(path,
                  bind(this,
                       [this, path](std::string& text) {
                           if (!LocaleUtil::isReadable(text)) {
                               // Damaged, though its length is right: once more from the program's own.
                               logger->warn("damaged locale file {0}", file.get());
                               const Maybe<std::string> own =
                                   readFile(ResourceService::packFile({.path = file.get()}));
                               if (!own || !LocaleUtil::isReadable(*own))
                                   return fail("Locale file '" + file.get() + "' is damaged");
                               text = *own;
                               try {
                                   writeFile(path, text, Readable::BY_ALL);
                               } catch (const Error& error) {
                                   logger->warn("{0}", error.text()); // the next change tries again
                               }
                           }
                           logger->debug("complete load locale");
                           payload->stringLocaleData = std::move(text);
                           loader_ = nullptr;
                           dispatchComplete(true);
                       }),
                  bind(this, [this](const Ref<Error>& error) { fail(error->text()); }));
}

void LoadLocaleLanguageCommand::prepare() {
    logger->debug("execute, localeCode: {0}", code.get());
    if (!device->hasLocaleByCode(code.get())) throw Error("Invalid locale code: " + code.get());
    const Resource* resource =
        model->getResourceConfigByPath(ResourceService::getLocaleFileNameByCode(code.get()), true);
    if (!resource) throw Error("Locale file '" + code.get() + "' not found in remote config");
    if (resources->isInvalidResourceFile(*resource)) {
        logger->warn("invalid resource {0}, isInvalidFile: {1}", resource->path, true);
        add<CreateResourceFileCommand>().withPayloads(*resource);
    }
    add<LoadLocaleFileCommand>().withPayloads(payload.ref(),
                                              poker::payload(resource->path).withName("localeFile"));
}

void InitializeLocaleCommand::execute() {
    locale->setGlobalVolatileWordsTag("common.words.");
    locale->setStringByTag("common.words.applicationName", foundation::EnvironmentUtil::applicationName());
    locale->setStringByTag("common.words.companyName",
                           foundation::EnvironmentUtil::isRurer4() ? "Mirlo" : "Zintrel");
}

void ChangeLanguageCommand::prepare() {
    code_ = change->localeCode;
    if (!device->hasLocaleByCode(code_)) return;
    add<LoadLocaleLanguageCommand>().withPayloads(data_, payload(Text(code_)).withName("localeCode"));
}

void ChangeLanguageCommand::execute() {
    logger->debug("execute, locale code: {0}", code_);
    registerCompleteCallback(bind(this, &ChangeLanguageCommand::onLoaded));
    if (commandsCount() == 0) {
        logger->fatal("locale code is not valid: {0}", code_);
        return dispatchComplete(false);
    }
    bus->raise(TransitionEvent::SHOW_TRANSITION);
}

void ChangeLanguageCommand::onLoaded(bool isLoaded) {
    bus->raise(TransitionEvent::HIDE_TRANSITION);
    if (isLoaded) return apply();
    prompts->showPrompt(locale->getPhrase("Errors.changeLanguage"), popup::PromptIcon::ERROR);
}

void ChangeLanguageCommand::apply() {
    foundation::GUIUtil::setLocale(code_);
    locale->clearLocaleData();
    locale->addLocaleData(data_->stringLocaleData);
    commands->run<InitializeLocaleCommand>();
    device->setCurrentLocaleByCode(code_);
    settings->setSetting(foundation::SettingName::LANGUAGE, code_);
    commands->run<popup::ClearPopupsCommand>();
    bus->raise(ApplicationEvent::ON_LANGUAGE_CHANGED);
}

} // namespace poker::assets
