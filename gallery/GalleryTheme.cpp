#include "GalleryTheme.h"

#include <numbers>

#include "display/Image.h"
#include "display/text/Fonts.h"
#include "kit/ButtonBar.h"
#include "kit/Callout.h"
#include "kit/DataGrid.h"
#include "kit/Drawers.h"
#include "kit/ImageSkin.h"
#include "kit/Label.h"
#include "kit/NumericStepper.h"
#include "kit/PickerList.h"
#include "kit/ProgressBar.h"
#include "kit/ScrollContainer.h"
#include "kit/Slider.h"
#include "kit/TextInput.h"
#include "kit/ToggleSwitch.h"

namespace poker::gallery {

namespace {

// Draws white ink whose coverage the function tells for a place in stage units.
template <class Coverage>
Ref<Texture> draw(double width, double height, double scale, Coverage coverage) {
    Bitmap bitmap(static_cast<int>(std::ceil(width * scale)), static_cast<int>(std::ceil(height * scale)));
    for (int y = 0; y < bitmap.height; ++y) {
        for (int x = 0; x < bitmap.width; ++x) {
            const auto [alpha, light] = coverage((x + 0.5) / scale, (y + 0.5) / scale);
            std::uint8_t* p = bitmap.at(x, y);
            p[3] = static_cast<std::uint8_t>(std::clamp(alpha, 0.0, 1.0) * 255);
            p[0] = p[1] = p[2] = static_cast<std::uint8_t>(p[3] * std::clamp(light, 0.0, 1.0));
        }
    }
    return Texture::fromBitmap(std::move(bitmap), scale);
}

struct Ink2 {
    double alpha;
    double light;
};

TextFormat font(std::uint32_t color = 0xFFFFFF, double size = 12) {
    return {.font = "semibold", .size = size, .color = color};
}

Ref<ImageSkin> skin(const Ref<Texture>& texture, std::uint32_t up, std::uint32_t hover, std::uint32_t down,
                    std::uint32_t disabled, std::uint32_t selected) {
    auto skin = make<ImageSkin>(texture);
    skin->setColorFor(ButtonState::UP, up);
    skin->setColorFor(ButtonState::HOVER, hover);
    skin->setColorFor(ButtonState::DOWN, down);
    skin->setColorFor(ButtonState::DISABLED, disabled);
    for (const auto state :
         {ButtonState::UP_SELECTED, ButtonState::HOVER_SELECTED, ButtonState::DOWN_SELECTED}) {
        skin->setColorFor(state, selected);
    }
    skin->setColorFor(ButtonState::DISABLED_SELECTED, disabled);
    return skin;
}

} // namespace

Ref<Texture> roundedBox(double radius, double scale) {
    const double size = 2 * radius + 1;
    auto texture = draw(size, size, scale, [&](double x, double y) {
        const double dx = std::max(std::abs(x - size / 2) - 0.5, 0.0);
        const double dy = std::max(std::abs(y - size / 2) - 0.5, 0.0);
        return Ink2{(radius - std::hypot(dx, dy)) * scale + 0.5, 1 - 0.14 * y / size};
    });
    texture->setScale9Grid({radius, radius, 1, 1});
    return texture;
}

Ref<Texture> disc(double radius, double scale) {
    return draw(2 * radius, 2 * radius, scale, [&](double x, double y) {
        return Ink2{(radius - std::hypot(x - radius, y - radius)) * scale + 0.5, 1 - 0.1 * y / radius};
    });
}

Ref<Texture> sweep(double radius, double scale) {
    return draw(2 * radius, 2 * radius, scale, [&](double x, double y) {
        const double turn = std::atan2(x - radius, radius - y) / (2 * std::numbers::pi);
        const double inside =
            std::clamp((radius - std::hypot(x - radius, y - radius)) * scale + 0.5, 0.0, 1.0);
        return Ink2{inside * (0.02 + 0.98 * (turn < 0 ? turn + 1 : turn)), 1};
    });
}

void dressTheKit(double scale) {
    const std::string fonts = "/usr/share/fonts/truetype/";
    Fonts::get().add("semibold", fonts + "open-sans/OpenSans-Semibold.ttf");
    Fonts::get().add("condensed", fonts + "open-sans/OpenSans-CondBold.ttf");
    Fonts::get().addDeviceFont(fonts + "dejavu/DejaVuSans.ttf");

    const auto box = roundedBox(5, scale);
    const auto pill = roundedBox(9, scale);
    const auto round = disc(10, scale);
    const auto button = [box] { return skin(box, 0xB3E5FC, 0xD7F2FF, 0x81D4FA, 0x6F8790, 0xF6C737); };

    Label::style([](Label& label) { label.setFontStyles(font()); });
    const auto dressButton = [button](Button& control) {
        control.setSkin(button());
        control.setPadding(4, 10, 4, 10);
        control.setMinHeight(28);
        control.setGap(6);
        control.setFontStyles(font(0x303030));
        control.setFontStyles(font(0x9FB4BC), ButtonState::DISABLED);
        control.setScaleWhenDown(0.97);
    };
    Button::style(dressButton);
    ToggleButton::style(dressButton);
    const auto mark = [box, round](ToggleButton& control, bool isRound) {
        auto icon = skin(isRound ? round : box, 0x35506B, 0x45688A, 0x2A4056, 0x40505A, 0xF6C737);
        icon->setWidth(16);
        icon->setHeight(16);
        control.setIcon(icon);
        control.setGap(6);
        control.setFontStyles(font());
        control.setMinTouchHeight(32);
    };
    Check::style([mark](Check& control) { mark(control, false); });
    Radio::style([mark](Radio& control) { mark(control, true); });

    Button::style(Slider::THUMB, [round](Button& thumb) {
        thumb.setSkin(skin(round, 0x24ECFF, 0x9BF6FF, 0x24ECFF, 0x6F8790, 0));
        thumb.setMinTouchWidth(40);
        thumb.setMinTouchHeight(40);
    });
    const auto track = [box](std::uint32_t color) {
        return [box, color](Button& control) {
            auto bar = skin(box, color, color, color, 0x40505A, color);
            control.setSkin(bar);
            control.setHeight(6);
            control.setMinTouchHeight(28);
        };
    };
    Button::style(Slider::MINIMUM_TRACK, track(0x24ECFF));
    Button::style(Slider::MAXIMUM_TRACK, track(0x35506B));
    Slider::style([](Slider& slider) {
        slider.setSplitTrack(true);
        slider.setMinWidth(120);
    });
    NumericStepper::style([](NumericStepper& stepper) {
        stepper.setFontStyles(font());
        stepper.setMinWidth(110);
    });
    ProgressBar::style([box](ProgressBar& bar) {
        auto back = make<Image>(box);
        back->setColor(0x35506B);
        back->setWidth(120);
        back->setHeight(12);
        auto fill = make<Image>(box);
        fill->setColor(0x4CAF50);
        bar.setBackgroundSkin(back);
        bar.setFillSkin(fill);
        bar.setPadding(1);
    });
    const auto switchPart = [pill](std::uint32_t color, double width) {
        return [pill, color, width](Button& part) {
            auto image = make<Image>(pill);
            image->setColor(color);
            part.setSkin(image);
            part.setSize(width, 20);
        };
    };
    Button::style(ToggleSwitch::ON_TRACK, switchPart(0x4CAF50, 52));
    Button::style(ToggleSwitch::OFF_TRACK, switchPart(0x35506B, 52));
    Button::style(ToggleSwitch::THUMB, switchPart(0xFFFFFF, 20));
    ToggleSwitch::style([](ToggleSwitch& control) {
        control.setOnFontStyles(font(0xFFFFFF, 10));
        control.setOffFontStyles(font(0xB0BEC5, 10));
    });
    TextInput::style([box](TextInput& input) {
        input.setBackgroundSkin(skin(box, 0x22384C, 0x22384C, 0x2E4C68, 0x40505A, 0));
        input.setFontStyles(font());
        input.setPromptFontStyles(font(0x8FA3AE));
        input.setPadding(4, 8, 4, 8);
        input.setMinWidth(150);
        input.setMinHeight(26);
    });
    Scroller::style([box](Scroller& scroller) {
        scroller.setScrollBarThumb([box] {
            auto thumb = make<Image>(box);
            thumb->setColor(0x9BFDFF);
            thumb->setWidth(4);
            thumb->setHeight(4);
            return thumb;
        });
        scroller.setHideScrollBarSeconds(1);
    });
    ToggleButton::style("row", [box](ToggleButton& row) {
        row.setSkin(skin(box, 0x22384C, 0x2E4C68, 0x1A2B3A, 0x40505A, 0x35506B));
        row.setFontStyles(font());
        row.setHorizontalAlign(HorizontalAlign::LEFT);
        row.setPadding(4, 8, 4, 8);
    });
    PickerList::style([](PickerList& picker) { picker.setRowStyleName("row"); });
    DataGridHeader::style([box](DataGridHeader& header) {
        header.setSkin(skin(box, 0x1A2B3A, 0x22384C, 0x1A2B3A, 0, 0));
        header.setFontStyles(font(0xF6C737, 11));
        header.setPadding(3);
        header.setGap(4);
        auto down = make<Image>(box);
        down->setWidth(6);
        down->setHeight(3);
        auto up = make<Image>(box);
        up->setWidth(3);
        up->setHeight(6);
        header.setSortIcons(up, down);
    });
    Callout::style([box](Callout& callout) {
        auto back = make<Image>(box);
        back->setColor(0x1C1E25);
        callout.setBackgroundSkin(back);
        callout.setPadding(8);
        for (const auto side :
             {IconPosition::TOP, IconPosition::RIGHT, IconPosition::BOTTOM, IconPosition::LEFT}) {
            auto arrow = make<Quad>(6, 6, 0x1C1E25);
            callout.setArrowSkin(side, arrow, -1);
        }
    });
    Drawers::style([](Drawers& drawers) { drawers.setOverlaySkin(make<Quad>(10, 10, 0)); });
}

} // namespace poker::gallery
