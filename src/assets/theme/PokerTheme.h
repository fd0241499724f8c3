#pragma once

#include <string>

#include "display/text/TextFormat.h"
#include "kernel/Object.h"

namespace poker::assets {

class ResourceManager;

// Dresses the controls. What the preloader shows needs no pictures, and is dressed from the start.
class PokerTheme : public Object {
public:
    static constexpr double TINY_INDENT = 2;
    static constexpr double DEFAULT_INDENT = 8;
    static constexpr double SMALL_INDENT = 12;
    static constexpr double MEDIUM_INDENT = 24;
    static constexpr double LARGE_INDENT = 36;
    static constexpr double EXTRA_INDENT = 48;
    static constexpr double CONTROL_SIZE = 28;
    static constexpr double GRID_SIZE = 44;
    static constexpr double BUTTON_SCALE_WHEN_DOWN_DEFAULT = 0.99;

    static constexpr const char* STATUS_LABEL = "label_preloader_status_style";
    static constexpr const char* PROGRESS_LABEL = "label_preloader_progress_style";
    static constexpr const char* PRELOADER_BUTTON = "preloader_button_label_style";
    static constexpr const char* BUTTON_ACTION_RED = "theme_style_name_button_action_red";
    static constexpr const char* BUTTON_ACTION_GREEN = "theme_style_name_button_action_green";
    static constexpr const char* BUTTON_ACTION_BLUE = "theme_style_name_button_action_blue";

    // The program's faces, and the styles that need no picture.
    void initialize();
    // All others, once the main pictures are loaded.
    void initializeControls(ResourceManager& assets);

    // A label's style name says its face, size, colour and alignment:
    //     style_label_myriad_pro_semi_bold_small_red_centered
    static TextFormat formatOf(const std::string& styleName);

private:
    static void initializePopups(ResourceManager& assets);
};

} // namespace poker::assets
