#pragma once

#include <vector>

#include "foundation/pools/Pool.h"
#include "popup/IPromptManager.h"
#include "popup/prompt/PromptView.h"

namespace poker::popup {

// Shows the newest two notices at the top of the screen, the newest uppermost.
class PromptManager final : public Object, public IPromptManager {
public:
    static constexpr std::size_t MAX_PROMPTS_NUM = 2;

    // It is on the stage.
    void setPromptContainer(DisplayContainer& layer);
    // Above the first prompt, and between two.
    double paddingTop = 0;

    // The icon is a PromptIcon; others are refused with an ArgumentError.
    void showPrompt(const std::string& text, const std::string& icon = PromptIcon::INFO) override;

private:
    Ref<PromptView> makePrompt();
    void fadeOut(const Ref<PromptView>& prompt);
    void placeAll();

    Weak<DisplayContainer> layer_;
    std::vector<Ref<PromptView>> shown_; // the newest first
    foundation::Pool<PromptView> spare_{0, [this] { return makePrompt(); }};
};

} // namespace poker::popup
