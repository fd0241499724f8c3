#pragma once

#include "display/Image.h"
#include "kit/Button.h"
#include "kit/Label.h"
#include "kit/LayoutGroup.h"
#include "mvc/Mediator.h"

namespace poker::foundation {
class ApplicationEvent;
class ILocaleUtil;
} // namespace poker::foundation
namespace poker::foundation {
class ApplicationProperties;
}
namespace poker::session {
struct StartupFailure;
}

namespace poker::application {

// How the player signs in: a button for each way that the device offers. Raises "button_triggered".
class SocialAuthPanel final : public LayoutGroup {
public:
    static constexpr EventName<ControlEvent> BUTTON_TRIGGERED{"button_triggered"};
    explicit SocialAuthPanel(const std::vector<std::string>& authTypes);
    void setTextWidth(double width);

private:
    Ref<Label> title_ = make<Label>();
    Ref<Label> notice_ = make<Label>();
};

// The start of the program: a picture, a bar that fills, and a line of text when something is wrong.
class PreloaderView final : public Control {
public:
    void showSocialAuthPanel(const std::vector<std::string>& authTypes);
    void hideSocialAuthPanel();
    SocialAuthPanel* socialAuthPanel() const noexcept { return panel_.get(); }
    void showProgress(bool isShown);
    // Moves there; the start of a run begins anew.
    void setProgress(int percent);
    void resetProgress();
    void showStatus(const std::string& text);
    // Where a newer version is to be had. Raises "on_visit_market_button_triggered".
    static constexpr EventName<ControlEvent> VISIT_MARKET{"on_visit_market_button_triggered"};
    void addVisitMarketButton();

protected:
    void initialize() override;
    void draw() override;

private:
    void drawPictures();

    Ref<Image> picture_;
    Ref<Image> emblem_;
    Ref<Label> name_ = make<Label>();
    Ref<Label> status_ = make<Label>();
    Ref<DisplayContainer> progress_ = make<DisplayContainer>();
    Ref<Quad> track_ = make<Quad>(200, 3, 0x2C5A5C);
    Ref<Quad> fill_ = make<Quad>(1, 3, 0xF6C737);
    Ref<Image> ball_;
    Ref<Label> percent_ = make<Label>();
    Ref<SocialAuthPanel> panel_;
    Ref<Button> market_;
};

class PreloaderViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void showProgressAlone();
    void showStatusAlone(const std::string& text);
    void onAuthPanel(foundation::ApplicationEvent& event);
    void onChoice(ControlEvent& event);
    void onError(foundation::ApplicationEvent& event);
    void tryAgain();

    Inject<PreloaderView> view;
    Inject<foundation::ApplicationProperties> properties;
    Inject<foundation::ILocaleUtil> locale;
    Ref<Registration> errors_;
    Ref<Registration> retry_;
    bool isChosen_ = false;
};

} // namespace poker::application
