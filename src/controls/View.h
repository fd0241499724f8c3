#pragma once

#include "assets/Sizes.h"
#include "display/Image.h"
#include "display/VectorImage.h"
#include "kit/Button.h"
#include "kit/Label.h"
#include "kit/LayoutGroup.h"

// The words that views are written with. All subsystems know them without a using.
namespace poker::controls {

// The stage, by which views measure themselves.
struct StageSize {
    static inline double width = 683;
    static inline double height = 384;
    // What views leave free at each side on a screen with a notch.
    static inline double sideIndent = 0;
};
// So many percents of its height.
inline double SHP(double percent) {
    return StageSize::height / 100 * percent;
}

// A group as large as the stage: a screen, or what covers one.
class StageGroup : public Styled<StageGroup, LayoutGroup> {
public:
    StageGroup() { setSize(StageSize::width, StageSize::height); }

protected:
    void onAddedToStage() override;
};

// The phrase in the player's language; it changes with it. Arguments may be phrases themselves.
Words phrase(std::string key, std::vector<Any> arguments);
template <class... Arguments>
Words phrase(std::string key, const Arguments&... arguments) {
    return phrase(std::move(key), std::vector<Any>{Any(arguments)...});
}

// From the packs, by its name; inside a square, if one is given.
Ref<Image> picture(std::string_view name, double square = NAN);
// Its middle fifth stretches, whatever its size.
Ref<Image> scale9(const std::string& name);
// From assets/art, by its name: what shows before the packs are loaded.
Ref<VectorImage> drawing(std::string_view name);

} // namespace poker::controls

namespace poker {
using assets::CONTROL_SIZE;
using assets::DEFAULT_INDENT;
using assets::DEFAULT_POPUP_BUTTON_SIZE;
using assets::EXTRA_INDENT;
using assets::GAP;
using assets::GRID_SIZE;
using assets::LARGE_CONTROL_SIZE;
using assets::LARGE_INDENT;
using assets::MEDIUM_INDENT;
using assets::MIDDLE_CONTROL_SIZE;
using assets::Size;
using assets::SMALL_CONTROL_SIZE;
using assets::SMALL_INDENT;
using assets::TINY_INDENT;
using assets::WIDE_CONTROL_SIZE;
using controls::drawing;
using controls::phrase;
using controls::picture;
using controls::scale9;
using controls::SHP;
using controls::StageGroup;
using controls::StageSize;
} // namespace poker
