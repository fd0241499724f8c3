#include <gtest/gtest.h>

#include <algorithm>

#include "Progress.h"
#include "player/tops/UserTopModel.h"
#include "player/tops/UserTopService.h"
#include "player/user/UserProfileModel.h"
#include "support/TestSession.h"

using namespace poker;
using player::TopUsers;

namespace {

TEST(ServerTops, tellWhatPlayersHaveWonAndReceived) {
    TestSession session;
    session.signIn();
    server::Tables& tables = *session.server->tables;
    server::Player& me = *session.server->world.playerByGlobalId(session.account->id);
    const auto tops = session.get<player::UserTopService>();
    const auto load = [&](int type) {
        TopUsers users;
        tops->getTopData(type).then(unowned([&](const TopUsers& loaded) { users = loaded; }));
        EXPECT_TRUE(session.loop.waitFor([&] { return !users.empty(); })) << type;
        return users;
    };
    const auto isFirst = [&](int type) { return load(type)[0]->globalUserId() == session.account->id; };
    for (const int type : {0, 6}) {
        const TopUsers users = load(type);
        EXPECT_GT(users.size(), 5u);
        EXPECT_TRUE(
            std::ranges::is_sorted(users, std::greater(), [](const auto& one) { return one->gain(); }));
        for (const auto& one : users) {
            EXPECT_NE(one->globalUserId(), session.account->id) << "who has never played";
            EXPECT_TRUE(one->userModel()->profile().isAvatarModelReady()) << one->globalUserId();
        }
    }
    server::countChips(tables, me, 1e9);
    me.chipsWon.add(1e12, 20);
    EXPECT_TRUE(isFirst(1));
    EXPECT_EQ(tops->getTopUsersByType(1)->front()->gain(), 1e9) << "in a week";
    EXPECT_TRUE(isFirst(2));
    EXPECT_EQ(tops->getTopUsersByType(2)->front()->gain(), 1e9 + 1e12) << "in a month";
    for (int i = 0; i < 1000; ++i)
        server::giveRespect(tables, *session.server->world.playerByGlobalId("computer-1"), me);
    EXPECT_TRUE(isFirst(7));
    EXPECT_EQ(session.server->requests["getTop"], 5);
    EXPECT_EQ(session.server->requests["getUsersAvatarList"], 5);
}

} // namespace
