#pragma once

#include "popup/MultiViewMediator.h"
#include "popup/Windows.h"

namespace poker::settings {

// The player's account, media and game settings.
class PopupSettingsView final : public popup::PopupMultiView<> {
public:
    PopupSettingsView();

    popup::SettingsOpening data;
};

class PopupSettingsViewMediator final : public popup::MultiViewMediator<PopupSettingsView> {
public:
    void initialize() override;

private:
    Inject<popup::Window<popup::HelpOpening>> help;
};

} // namespace poker::settings
