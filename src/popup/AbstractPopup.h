#pragma once

#include "kit/LayoutGroup.h"
#include "popup/TouchPause.h"

namespace poker::popup {

// A window over the game. Its manager makes it once, then shows and closes it as often as it is asked for.
// Subclasses set their size and flags in the constructor.
class AbstractPopup : public Styled<AbstractPopup, LayoutGroup> {
public:
    static constexpr EventName<DisplayEvent> ON_CREATE{"onCreate"};
    static constexpr EventName<DisplayEvent> ON_START{"onStart"};
    static constexpr EventName<DisplayEvent> ON_STOP{"onStop"};
    // The player has dismissed it by the back key or a touch.
    static constexpr EventName<DisplayEvent> ON_CANCEL{"onCancel"};

    // Touches never close a modal popup; a simple one closes wherever it is touched.
    bool isModal() const noexcept { return isModal_; }
    void setModal(bool isModal) {
        isModal_ = isModal;
        if (isModal && isSimple_) setSimple(false);
    }
    bool isSimple() const noexcept { return isSimple_; }
    virtual void setSimple(bool isSimple) { isSimple_ = isSimple; }
    // It stays above the others until it is answered, whoever clears the screen, and the back key does
    // nothing meanwhile.
    bool needsAnswer = false;
    // What lies under it hides while it is open.
    bool hidePrevPopups = false;
    TouchPause touchPause{*this}; // at first, if it opens by itself, not by a touch or the back key

    virtual void onCreate() { raise(ON_CREATE); }
    virtual void onStart() { raise(ON_START); }
    virtual void onStop() { raise(ON_STOP); }
    virtual void onCancel() { raise(ON_CANCEL); }

protected:
    AbstractPopup() { setSolid(true); }

private:
    bool isModal_ = false;
    bool isSimple_ = false;
};

} // namespace poker::popup
