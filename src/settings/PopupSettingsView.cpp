#include "settings/PopupSettingsView.h"

#include "controls/View.h"
#include "settings/SettingPages.h"
#include "settings/SettingsAccountView.h"
#include "social/SocialEvent.h"

namespace poker::settings {

PopupSettingsView::PopupSettingsView() {
    setSize(SHP(Size{110, 90}), SHP(Size{70, 50}));
    setTabPanelVerticalAlign(VerticalAlign::JUSTIFY);
    setButtonHelpAvailable(true);
    setSidePanelDataProvider(
        {page<SettingsAccountView>({.type = "account",
                                    .titleLocaleTag = "popups.settings.account.caption",
                                    .defaultIconTexture = "button_icon_settings_account"}),
         page<SettingsMediaView>({.type = "media",
                                  .titleLocaleTag = "popups.settings.media.caption",
                                  .defaultIconTexture = "button_icon_settings_media"}),
         page<SettingsGameView>({.type = "game",
                                 .titleLocaleTag = "popups.settings.game.caption",
                                 .defaultIconTexture = "button_icon_settings_game"})});
}

void PopupSettingsViewMediator::initialize() {
    view->showViewByType(view->data.openPage.empty() ? "account" : std::string(view->data.openPage));
    view->listen(popup::HeaderEvent::HELP_TRIGGERED, this, [this] { help->open(); });
    bus->listen(social::SocialEvent::ON_USER_LOGOUT, this, [this] { onClose(); });
}

} // namespace poker::settings
