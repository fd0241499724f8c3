#include "PlayerFile.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "support/RandomGuest.h"
#include "support/TestFolders.h"
#include "support/TestLoop.h"
#include "tables/Tourney.h"

namespace poker::server {
namespace {

struct PlayerFileTest : testing::Test {
    ~PlayerFileTest() override { std::filesystem::remove_all(folder); }
    // What is there after a sudden end.
    World next() const { return PlayerFile(path).load(); }

    const std::filesystem::path folder = newFolder();
    const std::string path = folder / "state" / "players.json";
    TestLoop loop;
};

TEST_F(PlayerFileTest, WhoHasWonPlaysOnWithIt) {
    PlayerFile file(path);
    World world = file.load(); // the first start
    const auto tables = make<Tables>(world, TableSettings{.seed = 5});
    RandomGuest guest(world, "anna");
    Player& anna = guest.player();
    anna.social = Json::object({{"nickName", "Anna"}});
    anna.chosenNickName = "Anna \"Ace\"";
    anna.chips() = 123456;
    anna.collectionItems[2][5] = 3;
    anna.news = {{"PokerUserProvider", 28, Json::object({{"place", 1}})}};
    anna.gifts.presents = {{.id = 1, .presentId = 7, .message = "Good luck"}};
    world.payments.insert("receipt");
    world.networkPeople = {{.network = "vk", .id = "1000001", .name = "Anna", .keys = {"digest"}}};
    Player& friendly = tables->computers.meet();
    friendly.isKnown = true;
    anna.friends.insert(friendly.globalUserId);
    Dealer& dealer = tables->byId(1);
    dealer.reserve(dealer.table().freeSeat(), anna);
    dealer.sitDown(anna, 5000);
    tables->tourneys().front()->enter(anna);
    loop.advance(5000); // into the middle of a hand
    ASSERT_TRUE(dealer.table().hand);
    file.save(world, *tables);

    World later = next();
    ASSERT_EQ(later.players.size(), 2U) << "strangers are invited anew";
    const Player& known = later.playerBySocialId("LOCAL", "anna");
    anna.chips() = 123456; // also what lies on tables
    EXPECT_EQ(toJson(static_cast<const Account&>(known)), toJson(static_cast<const Account&>(anna)));
    EXPECT_TRUE(known.sessionId.empty());
    EXPECT_TRUE(later.payments.contains("receipt"));
    EXPECT_EQ(toJson(later.networkPeople.at(0)), toJson(world.networkPeople[0]));

    // His friend is the same, and somebody else doesn't take his name.
    const auto laterTables = make<Tables>(later, TableSettings{.seed = 6});
    laterTables->computers.recall();
    const Player* found = later.playerByGlobalId(friendly.globalUserId);
    ASSERT_TRUE(found && laterTables->computers.temperOf(*found));
    EXPECT_EQ(std::pair(found->nickName(), found->experience),
              std::pair(friendly.nickName(), friendly.experience));
}

TEST_F(PlayerFileTest, OlderFilesAreReadAndUnreadableOnesKept) {
    std::filesystem::create_directories(folder / "state");
    const auto write = [&](const char* text) { std::ofstream(path) << text; };
    write(R"({"players":[{"realm":"LOCAL","socialId":"anna","globalUserId":"user-1","nickName":"Anna",
              "chosenNickName":"","isAnonymous":true,"balances":[{"currency":0,"amount":5000}],
              "bonuses":[{"name":"HOUR","time":1798061785000}]}]})");
    World world = next();
    Player& anna = world.playerBySocialId("LOCAL", "anna");
    EXPECT_EQ(anna.globalUserId, "user-1");
    EXPECT_EQ(anna.nickName(), "Anna");
    EXPECT_EQ(anna.chips(), 5000);
    EXPECT_EQ(anna.collectedBonuses["HOUR"], 1798061785000) << "a new start pays no second one";

    for (const char* damaged : {"{\"players\":[{", "", "{}", "{\"players\":[{\"friends\":7}]}"}) {
        write(damaged);
        EXPECT_TRUE(next().players.empty()) << damaged;
    }
    for (const char* kept : {".damaged", ".damaged2", ".damaged3", ".damaged4"})
        EXPECT_TRUE(std::filesystem::exists(path + kept)) << kept;
}

} // namespace
} // namespace poker::server
