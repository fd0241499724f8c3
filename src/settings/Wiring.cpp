#include "foundation/Wiring.h"

#include "settings/PopupSettingsView.h"
#include "settings/SettingPages.h"
#include "settings/SettingRow.h"
#include "settings/SettingsAccountView.h"

namespace poker::settings {

void wire(foundation::Wiring& to) {
    to.classes.map<popup::Window<popup::SettingsOpening>>().toSingleton<popup::WindowOf<PopupSettingsView>>();
    to.views.map<PopupSettingsView>().toMediator<PopupSettingsViewMediator>();
    to.views.map<SettingsAccountView>().toMediator<SettingsAccountViewMediator>();
    to.views.map<SettingsMediaView>().toMediator<SettingsMediaViewMediator>();
    to.views.map<SettingRow>().toMediator<SettingRowMediator>();
}

} // namespace poker::settings
