#pragma once

#include <string>

namespace poker::popup {

// What others ask of the windows without knowing them.
class IPopupManager {
public:
    virtual ~IPopupManager() = default;
    // Destroyed windows are made anew the next time.
    virtual void closeAll(bool isDestroyed) = 0;
    virtual void clearPool() = 0;
};

// Short notices at the edge of the screen.
class IPromptManager {
public:
    virtual ~IPromptManager() = default;
    virtual void showPrompt(const std::string& text, const std::string& icon) = 0;
};

} // namespace poker::popup
