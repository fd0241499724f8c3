/*
 * Checks that a table model raises an event for a real change and stays silent when it is given
 * the value it already has. The models come from the factory, and the fixture writes down the type
 * of each event it hears, in order. Records without a definite poker or game type are refused.
 */
#include <gmock/gmock.h>

#include "support/TestContext.h"
#include "table/TableFactory.h"

namespace poker::table {
namespace {

using testing::ElementsAre;

struct TableModelTest : testing::Test, Object {
    // Call it before the first change, since earlier events are not written down.
    Ref<TableModel> heard(const Ref<TableModel>& table) {
        for (const auto& name : {TableEventType::UPDATE_USERS_COUNT, TableEventType::UPDATE_AVERAGE_STACK,
                                 TableEventType::UPDATE_FRIENDS_AT_TABLE})
            table->listen(name, this, [this](Event& event) { events.emplace_back(event.type()); });
        return table;
    }

    TestContext test;
    Ref<TableFactory> factory = test.injector().create<TableFactory>();
    TableContract contract{.id = 3,
                           .minBlind = 6'000'000,
                           .minDeposit = 400,
                           .pokerType = "OMAHA",
                           .gameType = "REGULAR",
                           .usersCount = 2,
                           .placesCount = 5,
                           .averageStack = 700};
    std::vector<std::string> events;
};

TEST_F(TableModelTest, TellsOnlyWhatHasChanged) {
    const Ref<TableModel> table = heard(factory->getTableByContract(contract));
    // 2.4e9 is 400 times the blind of 6,000,000 and is more than a signed 32-bit integer can hold
    // (2,147,483,647).
    EXPECT_EQ(table->maxDeposit(), 2.4e9);
    EXPECT_FALSE(table->isTourney());
    table->setUsersCount(2);
    table->setAverageStack(700);
    table->setFriendSitting(false);
    EXPECT_TRUE(events.empty());

    contract.usersCount = 3;
    table->init(contract);
    // A negative stack is cut to 0, so the change from 700 raises one event and the 0 that follows
    // raises none.
    table->setAverageStack(-3);
    EXPECT_EQ(table->averageStack(), 0);
    table->setAverageStack(0);
    table->setFriendSitting(true);
    EXPECT_THAT(std::exchange(events, {}),
                ElementsAre("update_users_count", "update_average_stack", "friends_at_table"));

    // A clone takes over neither the friend's mark nor the listeners, and its users are counted
    // apart from those of the original.
    const Ref<TableModel> copy = table->clone();
    EXPECT_FALSE(copy->isFriendSitting());
    copy->setUsersCount(4);
    EXPECT_TRUE(events.empty());
    EXPECT_EQ(table->usersCount(), 3);
}

TEST_F(TableModelTest, RefusesRecordsOfNoTable) {
    const Ref<TableModel> table = factory->getTableByContract(contract);
    for (TableContract wrong : {TableContract{.pokerType = "ANY", .gameType = "REGULAR"},
                                TableContract{.pokerType = "HOLDEM", .gameType = "ANY"}}) {
        EXPECT_THROW(table->init(wrong), Error);
        EXPECT_THROW(factory->getTableByContract(wrong), Error);
    }
    // A refused record must leave the model as it was, here with its id of 3.
    EXPECT_EQ(table->id(), 3);
    EXPECT_TRUE(factory->getTablesByContract({}).empty());
    EXPECT_EQ(factory->getTableById(77)->id(), 77);
}

} // namespace
} // namespace poker::table
