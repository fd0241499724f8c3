#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "player/tops/UserTopModel.h"
#include "player/tops/UserTopService.h"
#include "player/user/UserProfileModel.h"
#include "support/TestSession.h"

using namespace poker;
using player::TopUsers;

namespace {

TEST(ServerTops, rankPlayersWithTheOneWhoAsks) {
    TestSession session;
    session.signIn();
    const auto tops = session.get<player::UserTopService>();
    std::set<double> bestGains;
    for (const int type : {0, 1, 2, 3, 6, 7, 8, 9}) {
        TopUsers users;
        tops->getTopData(type).then(unowned([&](const TopUsers& loaded) { users = loaded; }));
        ASSERT_TRUE(session.loop.waitFor([&] { return !users.empty(); })) << type;
        EXPECT_GT(users.size(), 5u);
        EXPECT_TRUE(
            std::ranges::is_sorted(users, std::greater(), [](const auto& one) { return one->gain(); }));
        int own = 0;
        for (const auto& one : users) {
            own += one->globalUserId() == session.account->id;
            EXPECT_TRUE(one->userModel()->profile().isAvatarModelReady()) << one->globalUserId();
        }
        EXPECT_EQ(own, 1) << type;
        bestGains.insert(users[0]->gain());
    }
    EXPECT_EQ(bestGains.size(), 8u);
    EXPECT_EQ(session.server->requests["getTop"], 8);
    EXPECT_EQ(session.server->requests["getUsersAvatarList"], 8);
}

} // namespace
