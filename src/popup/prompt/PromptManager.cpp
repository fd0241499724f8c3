#include "popup/prompt/PromptManager.h"

#include <algorithm>

#include "display/GpuStage.h"

namespace poker::popup {

namespace {
void center(PromptView& prompt) {
    prompt.setX((prompt.stage()->stageWidth() - prompt.width()) / 2);
}
} // namespace

bool PromptIcon::isValid(std::string_view type) {
    return type == INFO || type == ERROR || type == WARNING || type == CONFIRM;
}

void PromptManager::setPromptContainer(DisplayContainer& layer) {
    layer_ = Weak<DisplayContainer>(&layer);
    layer.stage()->listen(DisplayEvent::RESIZE, this, [this] {
        for (const auto& prompt : shown_)
            center(*prompt);
    });
}

Ref<PromptView> PromptManager::makePrompt() {
    const auto prompt = make<PromptView>();
    const auto end = [this, view = prompt.get()] { fadeOut(Ref<PromptView>(view)); };
    prompt->listen(ControlEvent::TRIGGERED, this, end);
    prompt->listen(PromptView::CANCEL, this, end);
    return prompt;
}

void PromptManager::showPrompt(const std::string& text, const std::string& icon) {
    if (!PromptIcon::isValid(icon)) throw ArgumentError("Invalid prompt icon type: " + icon);
    const Ref<DisplayContainer> layer = layer_.lock();
    if (!layer) throw Error("There is no layer yet for the prompt: " + text);
    const Ref<PromptView> prompt = spare_.get();
    prompt->show(text, icon);
    layer->addChild(prompt);
    prompt->validate();
    center(*prompt);
    prompt->setY(-(prompt->height() + paddingTop));
    prompt->setAlpha(0);
    prompt->tweenAlpha(1);
    shown_.insert(shown_.begin(), prompt);
    if (shown_.size() > MAX_PROMPTS_NUM) {
        const Ref<PromptView> oldest = shown_.back();
        shown_.pop_back();
        fadeOut(oldest);
    }
    placeAll();
}

void PromptManager::fadeOut(const Ref<PromptView>& prompt) {
    prompt->tweenAlpha(0, bind(this, [this, view = prompt.get()] {
                           const Ref<PromptView> gone(view);
                           gone->removeFromParent();
                           std::erase(shown_, gone);
                           gone->reset();
                           spare_.set(gone);
                           placeAll();
                       }));
}

void PromptManager::placeAll() {
    double y = paddingTop;
    for (const auto& prompt : shown_) {
        if (prompt->y() != y) prompt->tweenMove(y);
        y += prompt->height() + paddingTop;
    }
}

} // namespace poker::popup
