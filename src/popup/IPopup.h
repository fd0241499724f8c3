#pragma once

namespace poker::popup {

// A window that the popup manager shows and closes.
class IPopup {
public:
    virtual ~IPopup() = default;
};

} // namespace poker::popup
