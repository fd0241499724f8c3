#include "game/lists/TablesDataGridCellRenderer.h"

#include "controls/View.h"
#include "foundation/format/NumberFormatter.h"
#include "foundation/platform/SystemUtil.h"
#include "game/lists/TableIcons.h"
#include "table/TourneyTableModel.h"

namespace poker::game {

using foundation::NumberFormatter;
using table::TableEventType;
using table::TourneyTableModel;

namespace {

constexpr const char* PLAIN = "style_label_myriad_pro_semi_bold_tiny_bitmap";
constexpr const char* FULL = "style_label_myriad_pro_semi_bold_tiny_red_bitmap";
constexpr const char* OPEN = "style_label_myriad_pro_semi_bold_tiny_green_bitmap";

struct TourneySign {
    const char* type;
    const char* picture;
    const char* phrase;
};
constexpr TourneySign TOURNEY_SIGNS[] = {{"HEADS_UP", "table_icon_gun", "heads_up"},
                                         {"KNOCKOUT", "table_icon_boxing", "knockout"},
                                         {"TIME_LIMIT", "table_icon_clock", "time_limit"},
                                         {"DOUBLE", "table_icon_x2", "double"}};

std::string pair(double first, double second) {
    return NumberFormatter::format(first, 3) + "/" + NumberFormatter::format(second, 3);
}

} // namespace

const TablesDataGridCellRenderer::Field TablesDataGridCellRenderer::FIELDS[] = {
    {"name", &TablesDataGridCellRenderer::showName},
    {"type", &TablesDataGridCellRenderer::showType},
    {"blinds", &TablesDataGridCellRenderer::showBlinds},
    {"users", &TablesDataGridCellRenderer::showUsers},
    {"deposit", &TablesDataGridCellRenderer::showDeposit},
    {"averageStack", &TablesDataGridCellRenderer::showAverageStack},
    {"typeTourney", &TablesDataGridCellRenderer::showTourneyType},
    {"statusTourney", &TablesDataGridCellRenderer::showTourneyStatus}};

const TablesDataGridCellRenderer::Field& TablesDataGridCellRenderer::fieldOf(std::string_view name) {
    for (const Field& field : FIELDS) {
        if (field.name == name) return field;
    }
    throw ArgumentError("Invalid dataField " + std::string(name));
}

TablesDataGridCellRenderer::TablesDataGridCellRenderer(std::string_view dataField)
    : field_(fieldOf(dataField)) {
    tap_ = make<Tap>(*this, NAN, foundation::SystemUtil::isAppRuntime() ? 0 : 2);
    listen(ControlEvent::TRIGGERED, this, [this] {
        if (const Ref<Table> chosen = table_) raiseBubbling(TABLE_CHANGE_TRIGGERED, chosen);
    });
}

void TablesDataGridCellRenderer::commitData() {
    if (const auto& table = data().get<Ref<Table>>(); table_ != table) {
        table_ = table;
        updates_.renew();
        for (const auto& change : {TableEventType::UPDATE_USERS_COUNT, TableEventType::UPDATE_AVERAGE_STACK,
                                   TableEventType::UPDATE_FRIENDS_AT_TABLE, TableEventType::UPDATE_STATUS})
            updates_.listen(*table_, change, [this] { invalidate(DATA); });
    }
    (this->*field_.show)(*table_);
}

void TablesDataGridCellRenderer::draw() {
    if (label_) label_->setMaxWidth(explicitWidth() - 2 * TINY_INDENT);
    DataGridCell::draw();
}

void TablesDataGridCellRenderer::onRemovedFromStage() {
    DataGridCell::onRemovedFromStage();
    updates_.renew();
    table_ = nullptr;
}

void TablesDataGridCellRenderer::showText(Words text) {
    if (!label_) {
        label_ = add(make<Label>("", PLAIN), {.center = 0, .middle = 0});
        label_->setMaxWidth(explicitWidth() - 2 * TINY_INDENT);
    }
    label_->setText(std::move(text));
}

IconsGroup& TablesDataGridCellRenderer::emptyIcons() {
    if (!icons_) icons_ = add(make<IconsGroup>(assets::Size(20, 12)), FILLING);
    icons_->removeAll();
    return *icons_;
}

void TablesDataGridCellRenderer::showName(const Table& table) {
    showText(table.name());
    label_->setPlace({.left = TINY_INDENT, .middle = 0});
}

void TablesDataGridCellRenderer::showType(const Table& table) {
    IconsGroup& icons = emptyIcons();
    if (table.isFriendSitting())
        icons.showIcon("table_icon_friend", phrase("popups.quickGame.tables.friendPlaying"));
    if (table.video()) icons.showIcon("table_icon_video", phrase("popups.quickGame.tables.videoTable"));
    if (table.fast()) icons.showIcon("table_icon_speed", phrase("popups.quickGame.tables.fastTable"));
}

void TablesDataGridCellRenderer::showBlinds(const Table& table) {
    showText(pair(table.minBlind(), 2.0 * table.minBlind()));
}

void TablesDataGridCellRenderer::showUsers(const Table& table) {
    const int users = table.usersCount();
    showText(std::to_string(users) + "/" + std::to_string(table.placesCount()));
    label_->setStyleName(users == table.placesCount() ? FULL : users > 0 ? OPEN : PLAIN);
}

void TablesDataGridCellRenderer::showDeposit(const Table& table) {
    const auto* tourney = dynamic_cast<const TourneyTableModel*>(&table);
    showText(tourney ? tourney->tourneyDepositToString(3) : pair(table.minDeposit(), table.maxDeposit()));
}

void TablesDataGridCellRenderer::showAverageStack(const Table& table) {
    showText(NumberFormatter::format(table.averageStack(), 6));
}

void TablesDataGridCellRenderer::showTourneyType(const Table& table) {
    IconsGroup& icons = emptyIcons();
    const auto& tourney = dynamic_cast<const TourneyTableModel&>(table);
    for (const TourneySign& sign : TOURNEY_SIGNS) {
        if (tourney.type() == sign.type)
            icons.showIcon(sign.picture,
                           phrase(std::string("popups.quickGame.tables.nameTourney.") + sign.phrase));
    }
    icons
        .showIcon<IconWinningPlaceIcon>("table_icon_winning_place",
                                        phrase("popups.quickGame.tables.prizeNumber"))
        ->setPlace(tourney.prizesCount());
}

void TablesDataGridCellRenderer::showTourneyStatus(const Table& table) {
    showText(phrase("popups.tourneyStatus." + dynamic_cast<const TourneyTableModel&>(table).status()));
}

} // namespace poker::game
