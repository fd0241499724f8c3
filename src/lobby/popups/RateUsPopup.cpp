#include "lobby/popups/RateUsPopup.h"

#include "foundation/format/Capitals.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/settings/SettingsManager.h"
#include "kit/ToggleButton.h"
#include "market/billing/BillingFactory.h"
#include "player/user/RateUsData.h"
#include "theme/Look.h"

namespace poker::lobby {

using foundation::SettingName;

namespace {
constexpr double WIDTH = 310;
constexpr double HEIGHT = 220;
constexpr double CIRCLE = 84;
constexpr double STAR = 30;
constexpr int STARS = 5;
} // namespace

RateUsPopup::RateUsPopup() {
    setSize(WIDTH, HEIGHT);
    setBackgroundSkin(scale9("rate_us_light_bg"));
    add(picture("rate_us_bg_circle"), {.center = 0, .top = -CIRCLE / 2, .width = CIRCLE, .height = CIRCLE});
    add(picture("StackChipsBonus", 0.7 * CIRCLE), {.center = 0, .top = -0.33 * CIRCLE});

    auto close = add(make<Button>(), {.right = -CONTROL_SIZE / 2, .top = -CONTROL_SIZE / 2});
    close->setUnstyled();
    close->setHasLabel(false);
    close->setSkin(picture("rate_us_close_button"));
    close->setScaleWhenDown(0.95);
    close->listen(ControlEvent::TRIGGERED, this, [this] { raise(CANCEL); });

    add(make<Label>(phrase("popups.rateUs.title"), "style_label_myriad_pro_semi_bold_centered_dark_green"),
        {.left = SMALL_INDENT, .right = SMALL_INDENT, .top = CIRCLE / 2 + GAP})
        ->setWordWrap(true);
    auto strip = add(Row{.gap = DEFAULT_INDENT, .horizontal = HorizontalAlign::CENTER},
                     {.left = 0, .right = 0, .top = 88, .height = STAR + DEFAULT_INDENT});
    strip->setBackgroundSkin(picture("rate_us_bg_stroke"));
    strip->setTouchable(false);
    for (int i = 0; i < STARS; ++i)
        strip->add(picture("star_texture"), {.width = STAR, .height = STAR});

    const auto rate = [label = phrase("popups.rateUs.rate")] { return foundation::Capitals::of(label); };
    add(make<Button>(Words::phrase(rate), "theme_style_name_button_rate_us"),
        {.center = 0, .bottom = 44, .width = WIDTH / 2, .height = 34})
        ->listen(ControlEvent::TRIGGERED, this, [this] { raise(COMPLETE); });
    doNotShowAgain_ = add(make<Check>(phrase("popups.rateUs.doNotShowAgain"), THEME_STYLE_NAME_CHECK_RATE_US),
                          {.center = 0, .bottom = DEFAULT_INDENT});
    doNotShowAgain_->setFontStyles(theme::semiBold(theme::SMALL, 0x5A3217)); // on a light ground
}

bool RateUsPopup::doNotShowAgain() const {
    return doNotShowAgain_->isSelected();
}

void RateUsPopupMediator::initialize() {
    view->listen(RateUsPopup::CANCEL, this, [this] { popups->closePopup(*view); });
    view->listen(RateUsPopup::COMPLETE, this, &RateUsPopupMediator::rate);
}

void RateUsPopupMediator::rate() {
    popups->closePopup(*view);
    if (!foundation::SystemUtil::isAppRuntime()) return; // a page in the browser is in no store
    market::MobileHelper::visitMarket(*properties);
    dontAskAgain();
}

void RateUsPopupMediator::destroy() {
    if (view->doNotShowAgain()) dontAskAgain();
}

void RateUsPopupMediator::dontAskAgain() {
    player::RateUsData::settingsShowRateUs = false;
    settings->setSetting(SettingName::SHOW_RATE_US, false);
}

} // namespace poker::lobby
