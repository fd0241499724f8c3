#pragma once

#include "kit/Callout.h"
#include "kit/Tap.h"
#include "kit/TextInput.h"
#include "kit/ToggleButton.h"
#include "mvc/Mediator.h"
#include "popup/Windows.h"
#include "popup/frame/BaseView.h"

namespace poker {
class Stage;
}
namespace poker::foundation {
class ILocaleUtil;
}
namespace poker::player {
class CurrencyService;
struct NickNameRequest;
class UserApplicationModel;
} // namespace poker::player
namespace poker::popup {
class IPromptManager;
}
namespace poker::social {
class SocialService;
}

namespace poker::settings {

// Who the player is: his name, whether others may look him up, and where he logs out. A browser's page does
// without the logout and his id.
class SettingsAccountView final : public popup::BaseView {
public:
    static constexpr EventName<ControlEvent> ON_BUTTON_OK_TRIGGERED{"on_button_ok_triggered"};
    static constexpr EventName<ControlEvent> ON_NICKNAME_KEY_DOWN{"on_nickname_key_down"};
    static constexpr EventName<ControlEvent> ON_NICKNAME_ENTER{"on_nickname_enter"};
    // Only while the player can't choose it.
    static constexpr EventName<ControlEvent> ON_ANONYMOUS_TRIGGERED{"on_anonymous_triggered"};
    static constexpr EventName<ControlEvent> ON_BUTTON_LOGOUT_TRIGGERED{"on_button_logout_triggered"};
    static constexpr EventName<ControlEvent> ON_ID_LABEL_TRIGGERED{"on_id_label_triggered"};

    SettingsAccountView();

    const std::string& nickName() const { return nickName_->text(); }
    void setNickName(const std::string& name) { nickName_->setText(name); }
    // While it is enabled, the enter key does the same.
    void setOk(bool isEnabled, const std::string& styleName, Words text);
    Button& ok() const { return *ok_; }

    bool isAnonymous() const { return anonymous_->isSelected(); }
    void setAnonymous(bool isAnonymous) { anonymous_->setSelected(isAnonymous); }
    void setAnonymousEnabled(bool isEnabled);

    // The badge of the network that he has signed in with.
    void setLogoutButtonNetType(const std::string& netType);
    void setId(const std::string& id);

private:
    void addLogout(LayoutGroup& page);
    void addId(LayoutGroup& page);

    Ref<TextInput> nickName_;
    Ref<Button> ok_;
    Ref<Check> anonymous_;
    Ref<LayoutGroup> anonymousRow_;
    Ref<Tap> anonymousTap_;
    Ref<LayoutGroup> badge_;
    Ref<Label> id_;
};

class SettingsAccountViewMediator final : public Mediator {
public:
    void initialize() override;
    void destroy() override;

private:
    bool hasNewName() const;
    bool canPay() const;
    void updateButtonOkState();
    void onTextChange();
    void changeNickName();
    void prepareAnonymousCheckOptions();
    void copyId();
    void logOut();

    void showFreeChange();
    void hideFreeChange();

    Inject<SettingsAccountView> view;
    Inject<player::UserApplicationModel> user;
    Inject<player::NickNameRequest> request;
    Inject<player::CurrencyService> currencies;
    Inject<social::SocialService> social;
    Inject<popup::PopupManager> popups;
    Inject<popup::IPromptManager> prompts;
    Inject<foundation::ILocaleUtil> locale;
    Inject<Stage> stage{"nativeStage"};
    Inject<popup::Window<popup::MarketOpening>> market;
    std::string netType_; // of this player
    Ref<Callout> freeChange_;
    bool hasLoggedOut_ = false;
};

} // namespace poker::settings
