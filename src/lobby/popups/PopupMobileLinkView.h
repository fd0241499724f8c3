#pragma once

#include "controls/View.h"
#include "player/user/records/UserContracts.h"
#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"

namespace poker {
class Check;
}
namespace poker::foundation {
class ApplicationProperties;
class SettingsManager;
} // namespace poker::foundation

namespace poker::lobby {

// Invites to play on a phone: for each of the two stores a button, and a code for the phone's camera.
class PopupMobileLinkView final : public Styled<PopupMobileLinkView, popup::BasePopupView> {
public:
    static constexpr EventName<ControlEvent> ON_DO_NOT_SHOW_TRIGGERED{"on_do_not_show_triggered"};
    static constexpr EventName<ControlEvent> ON_BUTTON_GOOGLE_PLAY_TRIGGERED{"on_linl_google_play_touch"};
    static constexpr EventName<ControlEvent> ON_BUTTON_APPLE_APP_STORE_TRIGGERED{
        "on_linl_apple_app_store_touch"};

    PopupMobileLinkView();

    player::MobileInstallAwardContract data;

    void updateLabels(const Words& award);
    void setLinks(const std::string& googlePlay, const std::string& appleAppStore);
    bool doNotShowCheckSelected() const;

private:
    Ref<LayoutGroup> addStore(const char* style, const EventName<ControlEvent>& event);

    Ref<Label> description_;
    Ref<LayoutGroup> stores_;
    Ref<LayoutGroup> googlePlay_;
    Ref<LayoutGroup> appleAppStore_;
    Ref<Check> doNotShow_;
};

class PopupMobileLinkViewMediator final : public popup::PopupMediator<PopupMobileLinkView> {
public:
    void initialize() override;

private:
    Inject<foundation::ApplicationProperties> properties;
    Inject<foundation::SettingsManager> settings;
};

} // namespace poker::lobby
