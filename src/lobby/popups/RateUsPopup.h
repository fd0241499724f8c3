#pragma once

#include "controls/View.h"
#include "mvc/Mediator.h"
#include "popup/AbstractPopup.h"
#include "popup/PopupManager.h"

namespace poker {
class Check;
}
namespace poker::foundation {
class ApplicationProperties;
class SettingsManager;
} // namespace poker::foundation

namespace poker::lobby {

// Asks the player to rate the game in its store.
class RateUsPopup final : public Styled<RateUsPopup, popup::AbstractPopup> {
public:
    static constexpr const char* THEME_STYLE_NAME_CHECK_RATE_US = "theme_style_name_check_rate_us";
    static constexpr EventName<ControlEvent> CANCEL{"cancel"};
    static constexpr EventName<ControlEvent> COMPLETE{"complete"};

    RateUsPopup();

    bool doNotShowAgain() const;

private:
    Ref<Check> doNotShowAgain_;
};

class RateUsPopupMediator final : public Mediator {
public:
    void initialize() override;
    void destroy() override;

private:
    void rate();
    void dontAskAgain();

    Inject<RateUsPopup> view;
    Inject<popup::PopupManager> popups;
    Inject<foundation::SettingsManager> settings;
    Inject<foundation::ApplicationProperties> properties;
};

} // namespace poker::lobby
