#include "popup/CloseViewManager.h"

#include <algorithm>

#include "kernel/Error.h"
#include "kernel/Loop.h"
#include "runtime/InputEvents.h"
#include "runtime/Stage.h"

namespace poker::popup {

namespace {
Weak<CloseViewManager>& instance() {
    static Weak<CloseViewManager> current;
    return current;
}
} // namespace

CloseViewManager::CloseViewManager(Stage& native) {
    if (instance().get()) throw Error("Singleton");
    instance() = Weak<CloseViewManager>(this);
    native.listen(KeyEvent::KEY_DOWN, this, &CloseViewManager::onKey);
}

CloseViewManager& CloseViewManager::getInstance() {
    if (!instance().get()) throw Error("At first, call new CloseViewManager to init");
    return *instance().get();
}

CloseViewManager::Entry CloseViewManager::entryFor(DisplayObject& view, Callback<DisplayObject&> close) {
    const auto removal =
        view.listen(DisplayEvent::REMOVED_FROM_STAGE, this, [this, &view] { unmapView(view); });
    return {Weak<DisplayObject>(&view), std::move(close), removal};
}

void CloseViewManager::mapView(DisplayObject& view, Callback<DisplayObject&> close) {
    entries_.push_back(entryFor(view, std::move(close)));
}

void CloseViewManager::mapScreen(DisplayObject& view, Callback<DisplayObject&> close) {
    Entry entry = entryFor(view, std::move(close));
    entry.isScreen = true;
    entries_.insert(std::ranges::find(entries_, false, &Entry::isScreen), std::move(entry));
}

void CloseViewManager::unmapView(const DisplayObject& view) {
    const auto entry = std::find_if(entries_.begin(), entries_.end(),
                                    [&](const Entry& other) { return other.view.get() == &view; });
    if (entry != entries_.end()) endEntry(entry);
}

void CloseViewManager::endEntry(std::vector<Entry>::iterator entry) {
    entry->removal->remove();
    entries_.erase(entry);
}

void CloseViewManager::onKey(KeyEvent& event) {
    if (event.isDefaultPrevented() || event.key != Key::BACK) return;
    isAnswering_ = true;
    Loop::current().post(bind(this, [this] { isAnswering_ = false; }));
    const bool isBlocked = std::any_of(entries_.begin(), entries_.end(),
                                       [](const Entry& entry) { return entry.view.get() && !entry.close; });
    const Ref<DisplayObject> top = entries_.empty() ? nullptr : entries_.back().view.lock();
    const bool isResting = top && !top->touchable(); // it has only just come
    if (!isEnabled || isBlocked || isResting) return event.preventDefault();
    while (!entries_.empty()) {
        const Entry newest = entries_.back();
        endEntry(entries_.end() - 1);
        const Ref<DisplayObject> view = newest.view.lock();
        if (!view || newest.close.isEnded()) continue;
        event.preventDefault();
        return newest.close(*view);
    }
}

} // namespace poker::popup
