#include "popup/PopupManager.h"

#include <algorithm>

#include "display/Touch.h"
#include "kit/PopUpLayer.h"
#include "popup/AbstractPopup.h"
#include "popup/CloseViewManager.h"
#include "popup/PopupRootContainer.h"

namespace poker::popup {

void PopupManager::setRoot(Ref<PopupRootContainer> layer) {
    root_ = std::move(layer);
}

void PopupManager::show(const Class& shown, const std::function<void(AbstractPopup&)>& give,
                        bool hidePrevPopups) {
    if (!root_) throw Error("There is no layer yet for windows");
    if (const auto open = find(shown.matches)) closePopup(*open);
    Ref<AbstractPopup> popup = pool_.get(shown.type);
    if (!popup) {
        popup = shown.create();
        popup->onCreate();
    }
    give(*popup);
    popup->onStart();
    popup->hidePrevPopups = hidePrevPopups;
    popup->setVisible(true); // it may have been closed while it was hidden
    if (hidePrevPopups) {
        for (const auto& below : stack_)
            below->setVisible(below->needsAnswer);
    }
    const TouchProcessor* const touches = root_->stage()->touches;
    const bool isAsked = (touches && touches->isAnswering()) || backKey->isAnswering();
    popup->touchPause.begin(isAsked ? 0 : TouchPause::TIME_TO_LOOK);
    root_->stage()->raise(PopUpLayer::COVER);
    root_->showPopup(*popup);
    auto above = popup->needsAnswer ? stack_.end()
                                    : std::find_if(stack_.begin(), stack_.end(),
                                                   [](const auto& other) { return other->needsAnswer; });
    for (above = stack_.insert(above, popup) + 1; above != stack_.end(); ++above)
        root_->showPopup(**above);
    root_->stage()->listen(TouchEvent::TOUCH, this, &PopupManager::onTouch);
    if (popup->needsAnswer) {
        backKey->blockFor(*popup);
    } else {
        backKey->mapView(
            *popup, bind(this, [this](DisplayObject& view) { cancel(dynamic_cast<AbstractPopup&>(view)); }));
    }
    raise(PopupEvent::OPEN, shown.type);
}

void PopupManager::closePopup(AbstractPopup& popup, bool isDisposed) {
    const Ref<AbstractPopup> closed(&popup);
    backKey->unmapView(popup);
    if (std::find(stack_.begin(), stack_.end(), closed) == stack_.end()) return;
    popup.onStop();
    if (!isDisposed) pool_.set(closed);
    std::erase(stack_, closed);
    root_->removePopup(popup, isDisposed);
    if (pool_.length() > pool_.limit()) pool_.shift()->dispose();
    // The program may be ending: then there is no stage.
    if (stack_.empty() && root_->stage())
        root_->stage()->unlisten(TouchEvent::TOUCH, this, &PopupManager::onTouch);
    raise(PopupEvent::CLOSE, typeid(popup));
    // What it hid shows again, down to the next one that hides.
    for (auto below = stack_.rbegin(); below != stack_.rend(); ++below) {
        (*below)->setVisible(true);
        if ((*below)->hidePrevPopups) break;
    }
}

void PopupManager::closeAll(bool isDisposed) {
    while (const auto next = find([](const AbstractPopup& popup) { return !popup.needsAnswer; }))
        closePopup(*next, isDisposed);
}

void PopupManager::closeWhere(Matches matches, bool isMatching, bool isDisposed) {
    const std::vector<Ref<AbstractPopup>> open = stack_;
    for (const auto& popup : open) {
        if (matches(*popup) == isMatching && (isMatching || !popup->needsAnswer))
            closePopup(*popup, isDisposed);
    }
}

Ref<AbstractPopup> PopupManager::find(Matches matches) const {
    const auto found =
        std::find_if(stack_.begin(), stack_.end(), [&](const auto& popup) { return matches(*popup); });
    return found == stack_.end() ? Ref<AbstractPopup>() : *found;
}

void PopupManager::moveOnTop(const Ref<AbstractPopup>& popup) {
    if (!popup) throw Error("Popup must be showing");
    popup->setVisible(true); // a newer one may have hidden it
    root_->showPopup(*popup);
}

void PopupManager::movePopupInstanceOnTop(AbstractPopup& popup) {
    const Ref<AbstractPopup> moved(&popup);
    moveOnTop(std::find(stack_.begin(), stack_.end(), moved) == stack_.end() ? Ref<AbstractPopup>() : moved);
}

void PopupManager::clearPool() {
    while (const auto popup = pool_.shift())
        popup->dispose();
}

void PopupManager::cancel(AbstractPopup& popup) {
    const Ref<AbstractPopup> cancelled(&popup);
    popup.onCancel();
    closePopup(popup);
}

void PopupManager::onTouch(TouchEvent& event) {
    if (event.phase != TouchPhase::BEGAN || stack_.empty()) return;
    AbstractPopup& top = *stack_.back();
    if (top.isModal() || !top.touchable()) return;
    if (top.isSimple() || root_->isOverlay(event.target())) cancel(top);
}

} // namespace poker::popup
