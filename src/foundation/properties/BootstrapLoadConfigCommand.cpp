#include "foundation/properties/BootstrapLoadConfigCommand.h"

#include "foundation/platform/SystemUtil.h"
#include "foundation/properties/Config.h"
#include "foundation/properties/LocalAccount.h"
#include "runtime/HostingPage.h"

namespace poker::foundation {

void BootstrapLoadConfigCommand::execute() {
    Config::addTo(*properties);
    if (!SystemUtil::isDesktopOS()) return;
    SystemUtil::webLaunch() ? readPage() : setLocalAccount(*properties, *logger);
}

void BootstrapLoadConfigCommand::readPage() {
    const auto parameters =
        HostingPage::current() ? HostingPage::current()->parameters : HostingPage::Parameters();
    std::string names;
    for (const auto& [name, value] : parameters)
        names += (names.empty() ? "" : ", ") + name;
    logger->debug("Page parameters: {0}", names);

    if (const Text props = HostingPage::parameter("props"); !props.isNone()) {
        Json settings;
        try {
            settings = parseJson(props);
        } catch (const Error&) { // its text may quote the settings
            logger->fatal("The settings of the page can't be parsed");
            return;
        }
        properties->setConfigs(settings);
    }

    const auto checkId = [&](const char* parameter, const char* property) {
        const Text id = HostingPage::parameter(parameter);
        if (!id.isNone() && properties->getProperty(property).text() != id) {
            throw ArgumentError(
                "Идентификаторы приложения в конфигурации и в параметрах страницы должны совпадать");
        }
    };
    const Text network = properties->getProperty("socialNetType").text();
    if (network == "VK") {
        checkId("api_id", "vk.appid");
    } else if (network == "FB") {
        checkId("appId", "fb.appid");
    } else {
        throw Error("Invalid social net type.");
    }
}

} // namespace poker::foundation
