#include "popup/frame/BasePopupView.h"
#include "theme/Look.h"

// The frame that all popups share.
namespace poker::theme {

namespace {

using popup::BasePopupView;
using popup::HeaderLine;
using popup::HeaderPanel;

constexpr std::uint32_t BODY = 0x1C1E25;

Ref<Image> panel(const Look& look, const char* picture, std::uint32_t color) {
    auto image = look.assets().getScale9Image(picture);
    image->setColor(color);
    return image;
}

void dressFrame(BasePopupView& popup, const Look& look) {
    popup.setBackgroundSkin(panel(look, "backGround_border_skin", NEON_CYAN));
    popup.setMainBackGround(panel(look, "backGround_main_skin", BODY));
    popup.setViewPadding(SMALL_INDENT);
    popup.setBorder(TINY_INDENT);
    popup.setSidePanelWidth(1.5 * GRID_SIZE);
    popup.setHeaderLineColor(NEON_CYAN);
}

Ref<Button> bareButton(double size) {
    auto button = make<Button>();
    button->setUnstyled();
    button->setHasLabel(false);
    button->setSize(size, size);
    return button;
}

void dressHeader(HeaderPanel& header, const Look& look) {
    const auto background = look.image(assets::Size::isInBrowser ? "header_main_web" : "header_main");
    background->setTiled(true);
    header.setBackgroundSkin(background);
    header.setGradientSkin(look.image("header_gradient"));
    header.setHeight(2 * CONTROL_SIZE);
    header.setFontStyles(semiBold(MEDIUM, WHITE, TextAlign::CENTER));
    header.setButtonFactory([with = Ref<const Look>(&look)] {
        auto button = bareButton(CONTROL_SIZE);
        Tints tints;
        tints.fill(NEON_CYAN);
        tints[static_cast<std::size_t>(ButtonState::HOVER)] = 0x8DD1E6;
        button->setSkin(with->skin("buttonClosePopup", tints));
        button->setScaleWhenDown(0.99);
        return button;
    });
    header.setButtonHelpFactory([with = Ref<const Look>(&look)] {
        const assets::Size size{26.7, 18};
        auto button = bareButton(size);
        button->setIcon(with->image("help", size));
        return button;
    });
}

void dressLine(HeaderLine& line, const Look& look) {
    const Ref<Image> ground = look.assets().getScale9Image("marketPopup_exchangeRadioDefaultBg");
    ground->setColor(0x606060); // it may lie half on the header, and say "offline" in red
    line.setGround(ground);
    line.setLeftLine(make<Quad>(1, 1));
    line.setRightLine(make<Quad>(1, 1));
    line.setLineHeight(0.6);
    line.setGap(5);
    line.setFontStyles(semiBold(TINY));
}

} // namespace

void registerPopups(Look& look) {
    look.style<BasePopupView>("", dressFrame);
    look.style<HeaderPanel>("", dressHeader);
    look.style<HeaderLine>("", dressLine);
}

} // namespace poker::theme
