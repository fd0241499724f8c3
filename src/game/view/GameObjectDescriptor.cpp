#include "game/view/GameObjectDescriptor.h"

#include <algorithm>
#include <cmath>

#include "assets/AssetUtil.h"
#include "controls/View.h"
#include "foundation/platform/SystemUtil.h"

namespace poker::game {

std::string_view layoutFile(std::string_view name); // written by the build

namespace {

struct TableItems {
    Text name;
    std::vector<Item> seats;
    std::vector<Item> sights;
    std::vector<Item> chairs;
    std::vector<Item> bets;
    std::vector<Item> cards;
    std::vector<Item> dealers;
    std::vector<Item> pots;
    RECORD_FIELDS(TableItems, name, seats, sights, chairs, bets, cards, dealers, pots)
};
struct Layouts {
    std::vector<TableItems> tables;
    std::vector<Item> desc;
    RECORD_FIELDS(Layouts, tables, desc)
};

constexpr double CARD_PROPORTION = 1.489; // its height to its width

} // namespace

void GameObjectDescriptor::init() {
    if (stageWidth_ == StageSize::width) return;
    stageWidth_ = StageSize::width;
    const Ref<DisplayObject> felt = pictures->getTableImage(StageSize::width, StageSize::height);
    init(layoutFile("MetaTableConfig.json"), felt->width(), felt->height());
}

void GameObjectDescriptor::init(std::string_view config, double tableWidth, double tableHeight) {
    const auto layouts = fromJson<Layouts>(parseJson(config));
    items_ = layouts.desc;
    const Item& board = getItemDescriptionByName("board");
    const double xScaleDiff = board.width / tableWidth;
    const double yScaleDiff = board.height / tableHeight;
    const auto heightOf = [&](std::string_view name) {
        return getItemDescriptionByName(name).height / yScaleDiff;
    };

    TableMeasures all{tableWidth, tableHeight};
    all.handCardHeight = heightOf("handCardExample");
    all.handCardWidth = all.handCardHeight / CARD_PROPORTION;
    const double enlarged = foundation::SystemUtil::isAppRuntime() ? 1.4 : 1; // seen from further away
    all.handOpenCardHeight = heightOf("handOpenCardExample") * enlarged;
    all.handOpenCardWidth = all.handOpenCardHeight / CARD_PROPORTION;
    all.boardCardHeight = heightOf("boardCardExample");
    all.boardCardWidth = all.boardCardHeight / CARD_PROPORTION;
    all.dealerChipSize = heightOf("dealerChipExample");
    all.betContainerWidth = getItemDescriptionByName("betContainerExample").width / xScaleDiff;
    all.betContainerHeight = heightOf("betContainerExample");
    all.chipSize = all.betContainerHeight * 1.2;
    all.stackScale = std::min(1.0, StageSize::width / 683);
    const Item& croupier = getItemDescriptionByName("croupier");
    all.croupierBounds = {croupier.x / xScaleDiff, croupier.y / yScaleDiff, croupier.width / xScaleDiff,
                          croupier.height / yScaleDiff};
    const Item& flop = getItemDescriptionByName("flop");
    all.flop = {flop.x / xScaleDiff, flop.y / yScaleDiff};

    tables_.clear();
    for (const TableItems& table : layouts.tables) {
        const Ref<MetaTable> layout = make<MetaTable>(table.name, table.seats, table.sights, table.chairs,
                                                      table.bets, table.cards, table.dealers, table.pots);
        layout->normalize(xScaleDiff, yScaleDiff);
        layout->measures = all;
        tables_.push_back(layout);
    }
}

Ref<MetaTable> GameObjectDescriptor::determinePreferredMetaTable(int placeCount, bool isVideo, bool isVip) {
    if (!std::isnan(stageWidth_)) init(); // the window may have another shape by now
    const std::string kind = !isVideo ? "usual_" : isVip ? "vip_video_" : "video_";
    const auto found = std::ranges::find_if(tables_, [name = kind + std::to_string(placeCount)](
                                                         const auto& table) { return table->name == name; });
    return found == tables_.end() ? Ref<MetaTable>() : *found;
}

const Item& GameObjectDescriptor::getItemDescriptionByName(std::string_view name) const {
    const auto found = std::ranges::find_if(items_, [&](const Item& item) { return item.name == name; });
    if (found == items_.end()) throw ArgumentError("Description name not found: " + std::string(name));
    return *found;
}

} // namespace poker::game
