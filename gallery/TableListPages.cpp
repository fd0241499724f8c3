/*
 * Adds six pages, each a list of tables filled with made-up rows. listOf() sets title, tabs,
 * columns and tables from Contents and then lets an optional function change the finished list.
 * The rows come from tables(), which makes the models, and from tableOf(), which derives a
 * contract from the row's number, so that a page has the same rows each time.
 */
#include "Pages.h"
#include "game/lists/PopupRegularGameTablesView.h"
#include "game/lists/TableColumns.h"
#include "mvc/Injector.h"
#include "table/RoomType.h"
#include "table/TourneyTableModel.h"

// The lists of tables: cash and sit-and-go, full and empty, in each language.
namespace poker::gallery {

namespace {

using namespace game;
using List = PopupRegularGameTablesView;

// Different remainders of the number pick the values, so that they combine differently from row to
// row. Number 4 gives id 5, blind 100000, deposit 4000000, nine seats, "Reykjavik" and "DOUBLE".
table::TableContract tableOf(int number, bool isTourney, const std::string& addition) {
    constexpr int BLINDS[] = {50, 250, 1000, 25000, 100000};
    constexpr const char* CITIES[] = {"Oslo", "Lisbon", "Kyoto", "Montevideo", "Reykjavik", "Quito", "Riga"};
    constexpr const char* TYPES[] = {"CLASSIC", "KNOCKOUT", "HEADS_UP", "TIME_LIMIT", "DOUBLE"};
    constexpr const char* STATUS[] = {"REGISTRATION", "REGISTRATION_FINISH", "TOURNEY_STARTED"};
    // The players at a table become one fewer with each five rows and never exceed the seats:
    // number 0 has 5 of 5, number 49 has 0 of 9. From number 50 on the count would be negative.
    const int seats = number % 3 ? 9 : 5;
    return {.id = number + 1,
            .minBlind = BLINDS[number % 5],
            .minDeposit = 40 * BLINDS[number % 5],
            .pokerType = "HOLDEM",
            .gameType = isTourney ? "SIT_N_GO" : "REGULAR",
            .fast = number % 4 == 1,
            .video = number % 3 == 1,
            .usersCount = std::min(seats, 9 - number / 5),
            .placesCount = seats,
            .name = CITIES[number % 7] + addition,
            .averageStack = 123456.0 * number,
            .tourneyStatus = STATUS[number % 3],
            .sngType = TYPES[number % 5],
            .prizes = number % 2 ? "50,30,20" : "100"};
}

List::Tables tables(int count, bool isTourney, const std::string& addition) {
    const auto injector = make<Injector>();
    // The injector is its own value for Injector, so that a model it creates can be given it.
    injector->map<Injector>().toValue(injector);
    List::Tables all;
    for (int i = 0; i < count; ++i) {
        // The explicit Ref<table::TableModel> gives both branches one type, which the conditional
        // needs.
        const Ref<table::TableModel> table =
            isTourney ? Ref<table::TableModel>(injector->create<table::TourneyTableModel>())
                      : make<table::TableModel>();
        table->init(tableOf(i, isTourney, addition));
        table->setFriendSitting(i % 4 == 1);
        all.push_back(table);
    }
    injector->destroy();
    return all;
}

struct Contents {
    int count = 50;
    bool isTourney = false;
    std::string addition{}; // to the names
};

Ref<List> listOf(const Contents& contents, void (*change)(List& list) = nullptr) {
    auto list = make<List>();
    list->setTitle(
        phrase("popups.quickGame.tables.caption", phrase("popups.quickGame.parameters.pokerType.holdem")));
    list->showRoomTabs(true);
    list->setCurrentRoomType(table::RoomType::ALL);
    list->setDataGridColumns(tableColumns(contents.isTourney));
    list->setTables(tables(contents.count, contents.isTourney, contents.addition));
    // Comes last, so that selectTable() in chosen() finds the tables already set.
    if (change) change(*list);
    return list;
}

Ref<List> chosen() {
    return listOf({}, [](List& list) { list.selectTable(3); });
}
Ref<List> longNames() {
    return listOf({.addition = ", the corner table of old friends"});
}
// Has the same bare list as empty(); just what is shown over it differs.
Ref<List> loading() {
    return listOf({.count = 0}, [](List& list) {
        list.showFilterPanel();
        list.setShowLoadingBar(true);
    });
}
Ref<List> empty() {
    return listOf({.count = 0}, [](List& list) {
        list.showFilterPanel();
        list.showEmptyContent(phrase("popups.quickGame.tables.empty"));
    });
}
Ref<List> filter() {
    return listOf({}, [](List& list) { list.showFilterPanel(); });
}
Ref<List> tourneys() {
    return listOf({.isTourney = true});
}

// Giving this constant its value is what adds the pages, before anything asks for them by name.
const bool isAdded = addPages([] {
    return std::vector<Page>{{"tables-chosen", chosen},
                             {"tables-long", longNames},
                             {"tables-loading", loading},
                             {"tables-empty", empty},
                             {"tables-filter", filter, EACH_LANGUAGE},
                             {"tables-tourney", tourneys, EACH_LANGUAGE}};
});

} // namespace

} // namespace poker::gallery
