#pragma once

#include "popup/PopupMediator.h"
#include "popup/Windows.h"
#include "popup/frame/BasePopupView.h"

namespace poker::foundation {
class ApplicationProperties;
struct LocaleElement;
} // namespace poker::foundation
namespace poker::controls {
class CustomScrollContainer;
}

namespace poker::guide {

// The game's help. Its texts are pages in the locale documents: <popups><help><holdem><topicContent>….
class PopupHelpView final : public popup::BasePopupView {
public:
    PopupHelpView();

    // The page from its top on; none leaves it empty. Pictures from the network stand below the address.
    void showTopic(const foundation::LocaleElement* topic, const std::string& imageAddress);

    popup::HelpOpening data;

private:
    Ref<controls::CustomScrollContainer> page_;
};

class PopupHelpViewMediator final : public popup::PopupMediator<PopupHelpView> {
public:
    void initialize() override;

private:
    // The page that belongs to the tab, in the player's language.
    void show(const std::string& tab);

    Inject<foundation::ApplicationProperties> properties;
};

} // namespace poker::guide
