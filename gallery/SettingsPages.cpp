/*
 * Builds the settings window anew for each page and fills it with fixed values, so that a known
 * state is shown. window() opens the tab, lets the caller's function fill the page inside and puts
 * the result in the middle; the small functions that use it differ in the tab and the values. The
 * developers' window is built apart, as its tabs are chosen by index and get no filling.
 */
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
    // Filling comes after the tab is shown, because fill() looks for that tab's page in the
    // window.
    fill(*window);
    return inTheMiddle(window);
}

// A free account gets the green button with a plain phrase and has anonymity off and disabled;
// otherwise anonymity is on and the red button names a price of 5 coins.
void fillAccount(PopupSettingsView& window, const char* netType, bool isFree) {
    auto& page = pageOf<SettingsAccountView>(window);
    // W is among the widest letters, so this name tries the room for it, in Cyrillic and Latin at
    // once.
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
Ref<DisplayObject> media() {
    return window("media", [](PopupSettingsView& window) {
        pageOf<SettingsMediaView>(window).setLanguageListCollection(
            foundation::LocaleProvider::ofApplication()->locales(), spokenLanguage());
    });
}
Ref<DisplayObject> game() {
    return window("game", [](PopupSettingsView& window) { pageOf<SettingRow>(window).setOn(false); });
}

Ref<DisplayObject> developers(int tab) {
    auto window = make<application::PopupTestsView>();
    window->showViewByIndex(tab);
    return inTheMiddle(window);
}

const bool isAdded = addPages([] {
    return std::vector<Page>{
        {"settings-guest", guest, EACH_LANGUAGE},      {"settings-member", member, EACH_LANGUAGE},
        {"settings-media", media, EACH_LANGUAGE},      {"settings-game", game, EACH_LANGUAGE},
        {"developer-0", [] { return developers(0); }}, {"developer-1", [] { return developers(1); }},
        {"developer-2", [] { return developers(2); }}};
});

} // namespace

} // namespace poker::gallery
