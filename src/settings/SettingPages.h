#pragma once

#include "foundation/locale/LocaleProvider.h"
#include "kit/PickerList.h"
#include "kit/Rows.h"
#include "mvc/Mediator.h"
#include "popup/frame/BaseView.h"

namespace poker::assets {
class DeviceService;
}
namespace poker::popup {
class PopupManager;
}

// The pages of the settings beside the account's.
namespace poker::settings {

// A language with its flag.
class SettingsListItemRenderer final : public RowOf<SettingsListItemRenderer, foundation::Locale> {
protected:
    void initialize() override;
    void commitData() override;
    void draw() override;

private:
    Ref<ToggleButton> button_ = make<ToggleButton>();
};

class SettingsMediaView final : public popup::BaseView {
public:
    static constexpr EventName<ControlEvent> ON_LANGUAGE_LIST_CHANGE{"on_language_list_change"};

    SettingsMediaView();
    // Choosing the current one here raises nothing.
    void setLanguageListCollection(const std::vector<foundation::Locale>& locales,
                                   const std::string& current);
    std::string chosenLanguage() const;

private:
    Ref<PickerList> languages_;
    std::string shown_; // none while it is being filled
};

class SettingsMediaViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void changeLanguage();

    Inject<SettingsMediaView> view;
    Inject<assets::DeviceService> device;
    Inject<popup::PopupManager> popups;
};

class SettingsGameView final : public popup::BaseView {
public:
    SettingsGameView();
};

} // namespace poker::settings
