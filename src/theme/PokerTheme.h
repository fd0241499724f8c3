#pragma once

#include "kernel/Object.h"

namespace poker::assets {
class ResourceManager;
}
namespace poker::foundation {
class Looks;
}

namespace poker::theme {

class Look;

// Dresses the controls. What the preloader shows needs no pictures, and is dressed from the start.
class PokerTheme : public Object {
public:
    static constexpr const char* STATUS_LABEL = "label_preloader_status_style";
    static constexpr const char* PROGRESS_LABEL = "label_preloader_progress_style";
    static constexpr const char* PRELOADER_BUTTON = "preloader_button_label_style";

    // The sizes, the program's faces, and the styles that need no picture.
    void initialize();
    // All others, once the main pictures are loaded: of the shared controls, then of the features' own.
    void initializeControls(assets::ResourceManager& assets, const foundation::Looks& features);
    // Every registered style of these.
    const Look& look() const { return *look_; }

protected:
    explicit PokerTheme(bool isInBrowser) : isInBrowser_(isInBrowser) {}

private:
    bool isInBrowser_;
    Ref<Look> look_;
};

// On phones, tablets and desks.
class PokerMobileTheme final : public PokerTheme {
public:
    PokerMobileTheme() : PokerTheme(false) {}
};

// In a browser's page: smaller, and the actions at the table are plain buttons with an icon.
class PokerWebTheme : public PokerTheme {
public:
    PokerWebTheme() : PokerTheme(true) {}
};

// In a browser's page, edition 4 looks like the others.
class Rurer4WebTheme final : public PokerWebTheme {};

} // namespace poker::theme
