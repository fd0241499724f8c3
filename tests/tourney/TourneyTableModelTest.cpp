#include <gmock/gmock.h>

#include "support/TestContext.h"
#include "table/TableFactory.h"
#include "table/TourneyKinds.h"
#include "table/TourneyTableModel.h"

namespace poker::tourney {
namespace {

using table::TableContract;
using table::TableEventType;
using table::TableModel;
using testing::ElementsAre;

// Each load is ended by the test.
struct FakeLoader : Object, table::ITourneyLoader {
    void loadPlayers(int, const Ref<Deferred<table::TourneyPlayers>>& load) override {
        players.push_back(load);
    }
    void loadTables(int, const Ref<Deferred<table::TourneyTables>>& load) override { tables.push_back(load); }
    std::vector<Ref<Deferred<table::TourneyPlayers>>> players;
    std::vector<Ref<Deferred<table::TourneyTables>>> tables;
};

struct TourneyTableModelTest : testing::Test, Object {
    TourneyTableModelTest() { test.injector().map<table::ITourneyLoader>().toValue(loader); }

    Ref<table::TourneyTableModel> tourney(const TableContract& contract) {
        const auto table = factory->getTableByContract(contract).as<table::TourneyTableModel>();
        for (const auto& name : {TableEventType::UPDATE_STATUS, TableEventType::UPDATE_BLINDS,
                                 TableEventType::TOURNEY_PLAYERS_UPDATE})
            table->listen(name, this, [this](Event& event) { events.emplace_back(event.type()); });
        return table;
    }
    std::vector<std::string> taken() { return std::exchange(events, {}); }

    TestContext test;
    Ref<FakeLoader> loader = make<FakeLoader>();
    Ref<table::TableFactory> factory = test.injector().create<table::TableFactory>();
    TableContract contract{.id = 8,
                           .minBlind = 20,
                           .minDeposit = 500,
                           .pokerType = "HOLDEM",
                           .gameType = "SIT_N_GO",
                           .placesCount = 20,
                           .tourneyStatus = "REGISTRATION",
                           .sngType = "KNOCKOUT",
                           .timeLimit = 10,
                           .prizes = "300,180,120"};
    std::vector<std::string> events;
};

TEST_F(TourneyTableModelTest, ReadsItsRecord) {
    const auto table = tourney(contract);
    EXPECT_EQ(table->maxDeposit(), 500);
    EXPECT_EQ(table->prizesCount(), 3);
    EXPECT_EQ(table->tourneyPrizes(), 3000);
    EXPECT_EQ(table->tourneyDepositToString(3), "500+100+50");
    EXPECT_EQ(table->blindsChange(), 5);
    EXPECT_EQ(table->tablesCount(), 1);
    EXPECT_EQ(table->tablePlacesCount(), 20);

    contract.tourneyTablePlaces = 9;
    contract.fast = true;
    contract.prizes = nullptr;
    const auto large = tourney(contract);
    EXPECT_EQ(large->tablesCount(), 2);
    EXPECT_EQ(large->tablePlacesCount(), 9);
    EXPECT_EQ(large->blindsChange(), 2.5);
    EXPECT_EQ(large->tourneyPrizes(), 0);

    contract.placesCount = 2'000'000'000;
    EXPECT_THROW(tourney(contract), Error);
    contract.placesCount = 20;
    contract.sngType = "knockout";
    EXPECT_THROW(tourney(contract), Error);
    EXPECT_THROW(table::TourneyIconTextureName::getByType("knockout"), Error);
}

TEST_F(TourneyTableModelTest, OpensAgainWithItsFirstBlind) {
    const auto table = tourney(contract);
    table->setStatus("TOURNEY_STARTED");
    table->setStatus("TOURNEY_STARTED");
    table->setMinBlind(40);
    table->setMinBlind(60);
    EXPECT_THAT(taken(), ElementsAre("update_status", "update_blinds", "update_blinds"));
    table->setStatus("REGISTRATION");
    EXPECT_EQ(table->minBlind(), 20);
    EXPECT_THAT(taken(), ElementsAre("update_status", "update_blinds"));
    EXPECT_THROW(table->setStatus("registration"), Error);
    EXPECT_THROW(table->setMinBlind(0), Error);
}

TEST_F(TourneyTableModelTest, ItsEndMayComeFromAListener) {
    auto table = tourney(contract);
    table->setStatus("TOURNEY_STARTED");
    table->listen(TableEventType::UPDATE_STATUS, this, [&] { table = nullptr; });
    table->setStatus("REGISTRATION");
    EXPECT_FALSE(table);
}

TEST_F(TourneyTableModelTest, TheOnlyTableStandsInItsListAndIsNotItsOwnOwner) {
    auto table = tourney(contract);
    const Weak<table::TourneyTableModel> life(table);
    std::size_t count = 0;
    table->getTourneyTables().then(
        unowned([&](const table::TourneyTables& tables) { count = tables.size(); }));
    test.loop.settle();
    EXPECT_EQ(count, 1u);
    EXPECT_EQ(table->getTableById(8), table);
    table = nullptr;
    EXPECT_FALSE(life.get());
}

TEST_F(TourneyTableModelTest, SharesItsLoads) {
    contract.tourneyTablePlaces = 9;
    contract.tourneyStatus = "TOURNEY_STARTED";
    const auto table = tourney(contract);
    taken();
    int ends = 0;
    const auto count = unowned([&] { ++ends; });
    table->getTourneyPlayers().then(count);
    table->getTourneyPlayers(false).then(count);
    table->getTourneyTables().otherwise(count);
    ASSERT_EQ(loader->players.size(), 1u);
    loader->players[0]->resolve(table::TourneyPlayers{{.guid = "u1", .tourneyPlace = 1}});
    loader->tables.at(0)->reject(make<Error>("lost"));
    test.loop.settle();
    EXPECT_EQ(ends, 3);
    EXPECT_EQ(table->players()[0].guid, "u1");
    EXPECT_THAT(taken(), ElementsAre("tourney_players_update"));

    table->getTourneyPlayers();
    EXPECT_EQ(loader->players.size(), 1u);
    table->getTourneyPlayers(false);
    EXPECT_EQ(loader->players.size(), 2u);

    // A failed load is forgotten. With the tourney, its tables open again.
    table->getTourneyTables();
    const auto part = tourney(contract);
    loader->tables.at(1)->resolve(table::TourneyTables{part});
    test.loop.settle();
    table->setStatus("REGISTRATION");
    EXPECT_EQ(part->status(), "REGISTRATION");
}

TEST_F(TourneyTableModelTest, ItsClockIsNotCopied) {
    const auto table = tourney(contract);
    std::vector<double> left;
    table->addTickListener(
        bind(this, [&](foundation::DateTimer& clock) { left.push_back(clock.timeLeft()); }));
    const auto copy = table->clone().as<table::TourneyTableModel>();
    test.advance(1500);
    EXPECT_TRUE(left.empty());
    table->setStartDateTime(foundation::CurrentDateTimeUtil::getServerDateTime());
    test.advance(1500);
    EXPECT_THAT(left, ElementsAre(600'000, 599'000));
    EXPECT_TRUE(std::isnan(copy->startDateTime()));
    EXPECT_EQ(copy->prizesCount(), 3);
}

} // namespace
} // namespace poker::tourney
