#include "GalleryTheme.h"
#include "PageOf.h"
#include "Pages.h"
#include "application/developer/PopupTestsView.h"
#include "controls/View.h"
#include "settings/PopupSettingsView.h"
#include "settings/SettingPages.h"
#include "settings/SettingRow.h"
#include "settings/SettingsAccountView.h"

// The settings, page by page, and the developers' window.
namespace poker::gallery {

namespace {

using namespace settings;

Ref<DisplayObject> window(const char* tab, const std::function<void(PopupSettingsView& window)>& fill) {
    auto window = make<PopupSettingsView>();
    window->showViewByType(tab);
    fill(*window);
    return inTheMiddle(window);
}

void fillAccount(PopupSettingsView& window, const char* netType, bool isFree) {
    auto& page = pageOf<SettingsAccountView>(window);
    page.setNickName("Маша(WWWW)_WWWWWWWWW");
    page.setId("user-0123456789abcdef");
    page.setLogoutButtonNetType(netType);
    page.setAnonymousEnabled(!isFree);
    page.setAnonymous(!isFree);
    page.setOk(
        true, isFree ? "theme_style_name_button_action_green" : "theme_style_name_button_action_red",
        isFree ? phrase("popups.settings.account.buttonOk") : phrase("common.currencies.coinsCount", 5));
}

Ref<DisplayObject> guest() {
    return window("account", [](PopupSettingsView& window) { fillAccount(window, "GUEST", true); });
}
Ref<DisplayObject> member() {
    return window("account", [](PopupSettingsView& window) { fillAccount(window, "VK", false); });
}
Ref<DisplayObject> media(const char* language) {
    return window("media", [&](PopupSettingsView& window) {
        pageOf<SettingsMediaView>(window).setLanguageListCollection(
            foundation::LocaleProvider::ofApplication()->locales(), language);
    });
}
Ref<DisplayObject> game() {
    return window("game", [](PopupSettingsView& window) { pageOf<SettingRow>(window).setOn(false); });
}

const bool isAdded = addPages([] {
    std::vector<Page> all;
    for (const char* language : LANGUAGES) {
        const auto add = [&](const std::string& name, const std::function<Ref<DisplayObject>()>& build) {
            all.push_back({"settings-" + name + "-" + language, [=](GpuStage&) {
                               speak(language);
                               return build();
                           }});
        };
        add("guest", guest);
        add("member", member);
        add("media", [language] { return media(language); });
        add("game", game);
    }
    for (int tab = 0; tab < 3; ++tab) {
        all.push_back({"developer-" + std::to_string(tab), [tab](GpuStage&) {
                           speak("en");
                           auto window = make<application::PopupTestsView>();
                           window->showViewByIndex(tab);
                           return inTheMiddle(window);
                       }});
    }
    return all;
});

} // namespace

} // namespace poker::gallery
