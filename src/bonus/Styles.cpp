#include "bonus/hourly/HourlyBonus.h"
#include "bonus/popups/DailyBonus.h"
#include "theme/Look.h"

namespace poker::bonus {

using namespace theme;

namespace {

void dressDay(DayItem& day, const Look& look) {
    const auto line = look.image("line_skin");
    line->setHeight(0.6);
    line->setAlpha(0.2);
    day.setLineSkin(line);
    day.setDayFontStylesSet(semiBold(SMALL));
    day.setDescriptionFontStylesSet(semiBold(SMALL));
    day.setPadding(GAP);
    day.setPaddingLeft(SMALL_INDENT);
    day.setGap(SMALL_INDENT);
}

void dressPrize(DailyBonus& prize, const Look& look) {
    prize.setDescriptionFontStyles({.font = CONDENSED, .size = CONDENSED_TINY, .color = WHITE});
    prize.setMainFontStyles(semiBold(BIG));
    prize.setLineGap(TINY_INDENT);
    prize.setLineColor(RED);
    prize.setLineThickness(0.6);
    prize.setLineTexture(look.texture("line_skin"));
}

void dressHourly(HourBonus& bonus, const Look& look) {
    bonus.setChipFactory([with = Ref<const Look>(&look)](int) {
        auto chip = make<ChipBonus>();
        chip->setIcon(with->image("chip_blank"));
        chip->setFontStyles(semiBold(SMALL, 0x151A1A));
        return chip;
    });
    bonus.setPadding(TINY_INDENT);
}

} // namespace

void dressBonuses(Look& look) {
    look.style<DayItem>("", dressDay);
    look.style<DailyBonus>("", dressPrize);
    look.style<HourBonus>("", dressHourly);
    look.style<Button>("style_name_button_spin", [](Button& button, const Look& with) {
        Tints tints = PLAIN;
        tints[3] = 0xC0C0C0;
        button.setSkin(with.skin("wheelOfFortune_spinBtnDefault", tints, 40, 40));
        button.setFontStyles(semiBold(SMALL));
    });
    look.style<Button>("theme_style_name_button_decrement_increment", [](Button& button, const Look& with) {
        const auto skin = with.skin("automate_betButton", UNTINTED);
        skin->setTextureFor(ButtonState::DISABLED, with.texture("automate_betButton_disable"));
        skin->setScale9Grid(with.assets().getDefaultScale9Rect("automate_betButton"));
        button.setSkin(skin);
        button.setFontStyles(semiBold(BIG));
        button.setScaleWhenDown(0.99);
    });
    look.style<Button>("theme_style_name_button_automate_red", [](Button& button, const Look&) {
        button.setFontStyles(semiBold(assets::Size(10, 9), WHITE, TextAlign::CENTER));
    });
}

} // namespace poker::bonus
