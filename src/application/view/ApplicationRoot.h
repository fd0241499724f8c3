#pragma once

#include "display/DisplayContainer.h"
#include "mvc/Mediator.h"

namespace poker {
class ToolTips;
}
namespace poker::foundation {
class ILocaleUtil;
struct NetworkTrouble;
} // namespace poker::foundation
namespace poker::player {
class UserApplicationModel;
}
namespace poker::popup {
class CloseViewManager;
class PopupManager;
class PopupRootContainer;
class PromptManager;
} // namespace poker::popup

namespace poker::application {

class DebugConsole;
class ErrorView;
class MainViewContainer;
class SaveLogGesture;
class TransitionView;

// Everything that shows: the current screen, the popups over it, and what covers both.
class ApplicationRoot final : public DisplayContainer {
public:
    ApplicationRoot();
    ~ApplicationRoot() override;

    const Ref<popup::PopupRootContainer>& popupRootContainer() const noexcept { return popups_; }

    // One cover at a time; it goes once it has faded out.
    void createTransitionView();
    void hideTransitionView();
    void showErrorView(const std::string& text, bool isLoading);
    // Over everything, or under the windows.
    void placeErrorView(bool isUnderWindows);
    void hideErrorView();

protected:
    void onAddedToStage() override;

private:
    Ref<MainViewContainer> main_;
    Ref<popup::PopupRootContainer> popups_;
    Ref<DisplayContainer> transitions_;
    Ref<TransitionView> transition_;
    Ref<ErrorView> error_;
    Ref<ToolTips> toolTips_;
};

class ApplicationRootMediator final : public Mediator {
public:
    void initialize() override;

private:
    void onNetworkError(const foundation::NetworkTrouble& trouble);
    void placeNetworkError();
    void hideNetworkError();
    void onSessionDestroyed();
    void setUpConsole();

    Inject<ApplicationRoot> root;
    Inject<foundation::ILocaleUtil> locale;
    Inject<popup::PopupManager> popups;
    Inject<popup::PromptManager> prompts;
    Inject<popup::CloseViewManager> backKey;
    Inject<DebugConsole> console;
    Inject<player::UserApplicationModel> user;
    Ref<Registration> sessionEnd_;
    Ref<SaveLogGesture> saveLog_;
};

} // namespace poker::application
