#include <gmock/gmock.h>

#include "Friendships.h"
#include "connection/providers/PokerUserProvider.h"
#include "connection/providers/UserProvider.h"
#include "foundation/text/Md5.h"
#include "support/TestSession.h"

using namespace poker;
using testing::HasSubstr;

namespace {

// What the local server tells in the place of the social networks.
struct Networks : testing::Test {
    std::string get(const std::string& path) {
        std::string answer;
        const auto call =
            http->send({.url = "http://127.0.0.1:" + std::to_string(session.server->httpPort()) + path},
                       unowned([&](HttpResponse& response) { answer = response.body; }),
                       unowned([&](const Ref<Error>& error) { answer = error->text(); }));
        EXPECT_TRUE(session.loop.waitFor([&] { return !answer.empty(); }));
        return answer;
    }
    Json ask(connection::RequestBuilder request) {
        Json answer;
        bool isThere = false;
        request
            .addResultHandler<Json>(unowned([&](const Json* result) {
                if (result) answer = *result;
                isThere = true;
            }))
            .execute();
        EXPECT_TRUE(session.loop.waitFor([&] { return isThere; }));
        return answer;
    }

    TestSession session;
    Ref<HttpClient> http = make<HttpClient>();
};

TEST_F(Networks, TellWhoHoldsAKeyAboutHimself) {
    auto& networks = session.server->networks;
    const auto vk = networks.signIn("vk", "Anna Lee");
    EXPECT_EQ(networks.signIn("vk", "Anna Lee").userId, vk.userId);
    const std::string key = "v=5&access_token=" + vk.token;
    EXPECT_THAT(get("/vk/method/users.get?" + key), HasSubstr(R"("first_name":"Anna","last_name":"Lee")"));
    EXPECT_THAT(get("/vk/method/users.get?v=5&access_token=x"), HasSubstr(R"("error_code":5)"));
    const std::string isMember = "/vk/method/groups.isMember?group_id=1&user_id=" + vk.userId + "&" + key;
    EXPECT_EQ(get(isMember), R"({"response":0})");
    EXPECT_EQ(get("/control?do=group"), "done\n");
    EXPECT_EQ(get(isMember), R"({"response":1})");

    const auto facebook = networks.signIn("fb", "Anna Lee");
    EXPECT_THAT(get("/fb/me?access_token=" + facebook.token), HasSubstr(R"("first_name":"Anna")"));
    EXPECT_THAT(get("/fb/me?access_token=" + vk.token), HasSubstr("Invalid OAuth access token."));

    const auto ok = networks.signIn("ok", "Anna Lee");
    const std::string call =
        "/ok/fb.do?format=json&application_key=LOCALPOKER&method=users.getCurrentUser&fields=UID,"
        "FIRST_NAME&access_token=" +
        ok.token + "&sig=";
    const std::string signature = foundation::md5(
        "application_key=LOCALPOKERfields=UID,FIRST_NAMEformat=jsonmethod=users.getCurrentUser" + ok.secret);
    EXPECT_THAT(get(call + signature), HasSubstr("\"uid\":\"" + ok.userId + "\""));
    EXPECT_THAT(get(call + foundation::md5("")), HasSubstr(R"("error_code":104)"));

    EXPECT_TRUE(networks.isKeyOf("OK_MOBILE", ok.userId, ok.token));
    EXPECT_FALSE(networks.isKeyOf("VK_MOBILE", ok.userId, ok.token));
    EXPECT_FALSE(networks.isKeyOf("VK_MOBILE", vk.userId, ""));
}

TEST_F(Networks, FriendsWhoPlayAreShownForNothingAndComeWhenInvited) {
    session.signIn();
    const auto player = session.connection().getProvider<connection::PokerUserProvider>();
    const auto account = session.connection().getProvider<connection::UserProvider>();
    const auto signedIn = session.server->networks.signIn("fb", "Anna");
    std::vector<Text> ids{"stranger"};
    const Json answer = parseJson(get("/fb/me/friends?access_token=" + signedIn.token));
    for (const Json& one : answer["data"].items())
        ids.push_back(one["id"].text());
    ask(player->updateSocialFriends(ids));
    const Json friends = ask(player->getSocialFriendsGlobalIds())["friendsGlobalIds"];
    ASSERT_EQ(friends.items().size(), ids.size() - 1);

    const std::string first = friends.items()[0].text();
    EXPECT_EQ(ask(account->getFriendUserInfo(first))["socialId"].text(), ids[1]);
    session.server->world.playerBySocialId("LOCAL_MOBILE", "anna").realm = "FB_MOBILE";
    const auto page = [&](const Text& id) { return toJson(ask(player->getUserProfile(id))["social"]); };
    EXPECT_EQ(page(first), R"({"socialId":")" + ids[1] + R"(","socialType":"FB"})");
    const server::Player& other = *session.server->world.playerByGlobalId(first);
    EXPECT_FALSE(server::isOnline(other));
    ask(player->sendFriendInvitation(2, ids[1], "Come and play"));
    session.advance(6000);
    EXPECT_TRUE(server::isOnline(other));

    // Strangers pay for a page, unless it is hidden.
    server::Player& stranger = session.server->world.playerBySocialId("VK_MOBILE", "1000007");
    stranger.globalUserId = "stranger";
    EXPECT_EQ(ask(player->unlockUserSocial("stranger"))["social"]["socialId"].text(), "1000007");
    stranger.chosenNickName = "<b>Bob";
    EXPECT_THAT(get("/vk/id1000007"), HasSubstr("<h1>&#60;b&#62;Bob</h1>"));
    stranger.isAnonymous = true;
    EXPECT_EQ(page("stranger"), "null");
}

} // namespace
