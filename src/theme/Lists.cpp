#include "controls/Lists.h"
#include "controls/PlayerStatus.h"
#include "kit/Callout.h"
#include "kit/Drawers.h"
#include "theme/Look.h"

// What scrolls, its rows, and what lies over the rest.
namespace poker::theme {

namespace {

void dressRow(controls::ExtendedLayoutGroupListItemRenderer& row, const Look&) {
    row.setLineThickness(0.8);
    row.setLinePadding(10);
    row.setRightLine(make<Quad>(1, 1));
    row.setBottomLine(make<Quad>(1, 1));
    row.setColor(GRAY);
}

void dressGridHeader(DataGridHeader& header, const Look& look) {
    header.setHeight(CONTROL_SIZE);
    const auto sign = [&look](const char* picture) {
        const auto icon = look.image(picture);
        icon->setColor(YELLOW);
        return icon;
    };
    header.setSortIcons(sign("sort_icon"), sign("sort_icon_down"));
    const auto background = make<Quad>(1, 1, 0);
    background->setAlpha(0.5);
    header.setSkin(background);
    header.setFontStyles(semiBold(SMALL, LIGHT_GRAY));
    header.setPadding(1);
    header.setGap(GAP);
}

void dressCallout(Callout& callout, const Look& look) {
    callout.setBackgroundSkin(look.image("callout-background-skin"));
    callout.setPadding(5);
    for (const auto& [side, picture] : {std::pair{IconPosition::TOP, "callout-arrow-top-skin"},
                                        {IconPosition::RIGHT, "callout-arrow-right-skin"},
                                        {IconPosition::BOTTOM, "callout-arrow-bottom-skin"},
                                        {IconPosition::LEFT, "callout-arrow-left-skin"}}) {
        callout.setArrowSkin(side, look.image(picture), -1);
    }
}

void dressStatus(controls::PlayerStatus& status, const Look&) {
    status.setLine(make<Quad>(1, 1));
    status.setLineHeight(0.8);
    status.setFontStyles(semiBold(TINY));
    status.setGap(TINY_INDENT);
}

} // namespace

void dressScroller(Scroller& scroller, const Look& look) {
    scroller.setScrollBars(ScrollBars::FLOAT);
    scroller.setScrollBarThumb([with = Ref<const Look>(&look)] {
        auto thumb = with->assets().getScale9Image("list_slider_thumb");
        thumb->setWidth(GAP);
        thumb->setHeight(GAP);
        return thumb;
    });
}

void registerLists(Look& look) {
    look.style<ListControl>("", dressScroller);
    look.style<ScrollContainer>("", dressScroller);
    look.style<controls::ExtendedLayoutGroupListItemRenderer>("", dressRow);
    look.style<DataGridHeader>("", dressGridHeader);
    look.style<DataGridCell>("", [](DataGridCell& cell, const Look& with) {
        cell.setHeight(CONTROL_SIZE);
        Tints tints = PLAIN;
        tints[static_cast<std::size_t>(ButtonState::UP_SELECTED)] = 0x606060;
        cell.setBackgroundSkin(with.skin("table_cell_background", tints));
    });
    look.style<Drawers>("", [](Drawers& drawers, const Look&) {
        const auto shade = make<Quad>(10, 10, 0);
        shade->setAlpha(0.5);
        drawers.setOverlaySkin(shade);
    });
    look.style<controls::PlayerStatus>("", dressStatus);
    look.style<Callout>("style_name_callout", dressCallout);
}

} // namespace poker::theme
