#include "game/lists/TableColumns.h"

#include "controls/View.h"
#include "game/lists/TablesDataGridCellRenderer.h"
#include "table/TourneyTableModel.h"

namespace poker::game {

using table::TableModel;

namespace {

using Order = bool (*)(const TableModel& a, const TableModel& b);

template <auto value>
bool isLess(const TableModel& a, const TableModel& b) {
    return (a.*value)() < (b.*value)();
}
// Of two empty tables the one with more seats counts as the fuller.
bool hasFewerUsers(const TableModel& a, const TableModel& b) {
    if (a.usersCount() == 0 && b.usersCount() == 0) return a.placesCount() < b.placesCount();
    return a.usersCount() < b.usersCount();
}
bool hasEarlierStatus(const TableModel& a, const TableModel& b) {
    using table::TourneyTableModel;
    return dynamic_cast<const TourneyTableModel&>(a).status() <
           dynamic_cast<const TourneyTableModel&>(b).status();
}

struct Column {
    const char* dataField;
    const char* title;
    const char* toolTip; // none, unless it can be sorted by
    Order isBefore;
    double weight = 1; // of its width
    bool isDescendingFirst = false;
};
constexpr Column NAME{"name", "name", "name", isLess<&TableModel::name>, 1.4};
constexpr Column TYPE{"type", "type", nullptr, nullptr, 1.1};
constexpr Column BLINDS{"blinds", "blinds", "bet", isLess<&TableModel::minBlind>, 1.1};
constexpr Column TOURNEY_TYPE{"typeTourney", "typeTourney", nullptr, nullptr};
constexpr Column USERS{"users", "players", "players", hasFewerUsers, 1.05, true};
constexpr Column DEPOSIT{"deposit", "deposit", "deposit", isLess<&TableModel::minDeposit>, 1.25};
constexpr Column STACK{"averageStack", "averageStack", "averageStack", isLess<&TableModel::averageStack>};
constexpr Column STATUS{"statusTourney", "status", "tournamentStatus", hasEarlierStatus, 1.2};

constexpr Column CASH[] = {NAME, TYPE, BLINDS, USERS, DEPOSIT, STACK};
constexpr Column TOURNEY[] = {NAME, TYPE, TOURNEY_TYPE, USERS, DEPOSIT, STATUS};

DataGridColumn gridColumn(const Column& column) {
    const std::string tables = "popups.quickGame.tables.";
    DataGridColumn made{
        .title = phrase(tables + column.title),
        .cellFactory = [&column] { return make<TablesDataGridCellRenderer>(column.dataField); },
        .weight = column.weight,
        .isDescendingFirst = column.isDescendingFirst,
        .headerFactory = [] { return make<TablesDataGridHeaderRenderer>(); }};
    if (!column.isBefore) return made;
    made.toolTip = phrase(tables + "helpLabel." + column.toolTip);
    made.isBefore = [&column](const Any& a, const Any& b) {
        return column.isBefore(*a.get<Ref<TableModel>>(), *b.get<Ref<TableModel>>());
    };
    return made;
}

} // namespace

void TablesDataGridHeaderRenderer::draw() {
    constexpr std::uint32_t SORTED = 0xF6C737;
    constexpr std::uint32_t UNSORTED = 0x7D7D7D;
    TextFormat format = fontStyles();
    format.color = order() == Order::NONE ? UNSORTED : SORTED;
    setFontStyles(format);
    DataGridHeader::draw();
}

std::vector<DataGridColumn> tableColumns(bool isTourney) {
    std::vector<DataGridColumn> columns;
    for (const Column& column : isTourney ? TOURNEY : CASH)
        columns.push_back(gridColumn(column));
    return columns;
}

} // namespace poker::game
