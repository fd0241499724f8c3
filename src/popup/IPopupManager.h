#pragma once

namespace poker::popup {

// What others ask of the windows without knowing them.
class IPopupManager {
public:
    virtual ~IPopupManager() = default;
    // All but those that need an answer. Destroyed windows are made anew the next time.
    virtual void closeAll(bool isDisposed) = 0;
    virtual void clearPool() = 0;
};

} // namespace poker::popup
