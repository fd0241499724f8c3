#pragma once

#include <vector>

#include "display/DisplayObject.h"

namespace poker {
class KeyEvent;
class Stage;
} // namespace poker

namespace poker::popup {

// What the back key closes: the newest view that registered itself. With none left, others may answer the
// key.
class CloseViewManager : public Object {
public:
    explicit CloseViewManager(Stage& native);
    static CloseViewManager& getInstance();

    // While it is off, the key is swallowed. The last writer wins.
    bool isEnabled = true;

    // Ends when the view leaves the stage.
    void mapView(DisplayObject& view, Callback<DisplayObject&> close);
    // The key is swallowed as long as the view is there, whatever registers itself after it.
    void blockFor(DisplayObject& view) { mapView(view, {}); }
    // The oldest entry of the view, if it has one.
    void unmapView(const DisplayObject& view);
    // For a part of the screen itself: all windows come before it, also those that are open already.
    void mapScreen(DisplayObject& view, Callback<DisplayObject&> close);
    // Whether what happens now, until the end of this turn, answers the key.
    bool isAnswering() const noexcept { return isAnswering_; }

private:
    struct Entry {
        Weak<DisplayObject> view;
        Callback<DisplayObject&> close;
        Ref<Registration> removal; // of the view from the stage
        bool isScreen = false;
    };
    Entry entryFor(DisplayObject& view, Callback<DisplayObject&> close);
    void onKey(KeyEvent& event);
    void endEntry(std::vector<Entry>::iterator entry);

    std::vector<Entry> entries_;
    bool isAnswering_ = false;
};

} // namespace poker::popup
