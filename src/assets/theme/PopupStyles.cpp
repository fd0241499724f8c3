#include "assets/ResourceManager.h"
#include "assets/theme/PokerTheme.h"
#include "display/text/Fonts.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/view/ViewUtil.h"
#include "kit/ImageSkin.h"
#include "popup/frame/BasePopupView.h"

namespace poker::assets {

using foundation::SystemUtil;
using popup::BasePopupView;
using popup::HeaderLine;
using popup::HeaderPanel;

namespace {

constexpr std::uint32_t NEON = 0x9BFDFF;
constexpr std::uint32_t BODY = 0x1C1E25;

Ref<Image> tinted(Ref<Image> image, std::uint32_t color) {
    image->setColor(color);
    return image;
}

Ref<Image> tiled(const Ref<Texture>& texture) {
    auto image = make<Image>(texture);
    image->setTiled(true);
    return image;
}

Ref<Button> closeButton(const ResourceManager& assets) {
    auto button = make<Button>();
    auto face = make<ImageSkin>(assets.getTexture("buttonClosePopup"));
    face->setDefaultColor(NEON);
    face->setColorFor(ButtonState::HOVER, 0x8DD1E6);
    button->setUnstyled();
    button->setSkin(face);
    button->setHasLabel(false);
    button->setSize(PokerTheme::CONTROL_SIZE, PokerTheme::CONTROL_SIZE);
    button->setScaleWhenDown(PokerTheme::BUTTON_SCALE_WHEN_DOWN_DEFAULT);
    return button;
}

Ref<Button> helpButton(const ResourceManager& assets) {
    auto button = make<Button>();
    const double size = SystemUtil::isAppRuntime() ? 26.7 : 18;
    auto sign = make<Image>(assets.getTexture("help"));
    foundation::ViewUtil::scale(*sign, size, size, foundation::ScaleMode::PROPORTIONAL_INSIDE);
    button->setUnstyled();
    button->setIcon(sign);
    button->setHasLabel(false);
    button->setSize(size, size);
    return button;
}

} // namespace

void PokerTheme::initializePopups(ResourceManager& manager) {
    const Ref<ResourceManager> assets(&manager);
    BasePopupView::style([assets](BasePopupView& popup) {
        popup.setBackgroundSkin(tinted(assets->getScale9Image("backGround_border_skin"), NEON));
        popup.setMainBackGround(tinted(assets->getScale9Image("backGround_main_skin"), BODY));
        popup.setViewPadding(SMALL_INDENT);
        popup.setBorder(TINY_INDENT);
        popup.setHeaderLineColor(NEON);
    });
    HeaderPanel::style([assets](HeaderPanel& header) {
        header.setBackgroundSkin(
            tiled(assets->getTexture(SystemUtil::isAppRuntime() ? "header_main" : "header_main_web")));
        header.setGradientSkin(make<Image>(assets->getTexture("header_gradient")));
        header.setHeight(2 * CONTROL_SIZE);
        header.setFontStyles({.font = "semibold", .size = 16, .align = TextAlign::CENTER});
        header.setButtonFactory([assets] { return closeButton(*assets); });
        header.setButtonHelpFactory([assets] { return helpButton(*assets); });
    });
    HeaderLine::style([](HeaderLine& line) {
        line.setLeftLine(make<Quad>(1, 1, 0xFFFFFF));
        line.setRightLine(make<Quad>(1, 1, 0xFFFFFF));
        line.setLineHeight(0.6);
        line.setGap(5);
        line.setFontStyles({.font = "semibold", .size = 10});
    });
}

} // namespace poker::assets
