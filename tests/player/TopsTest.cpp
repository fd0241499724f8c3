#include <gtest/gtest.h>

#include "player/tops/UserTopModel.h"
#include "player/tops/UserTopService.h"
#include "session/sequences/PlayerEnd.h"
#include "support/TestPlayer.h"

using namespace poker;
using namespace poker::player;

namespace {

struct Tops : testing::Test, TestPlayer {
    ~Tops() override { advance(60'000); } // questions that nobody answers end by then
    void load(int type) {
        service->getTopData(type).then(unowned([this](const TopUsers& users) {
                                           said = "";
                                           for (const auto& one : users)
                                               said += one->globalUserId() + ":" +
                                                       std::to_string(static_cast<int>(one->gain())) + " ";
                                       }),
                                       unowned([this](const Ref<Error>& error) { said = error->message(); }));
        loop.settle();
    }
    void answer(std::string_view body, const char* status = "ok") {
        server.answer(body, status);
        loop.settle();
    }
    static std::string ranking(const std::string& ids) {
        std::string users;
        for (const char id : ids)
            users += std::string(users.empty() ? "" : ",") + R"({"globalUserId":")" + id + R"(","gain":5})";
        return R"({"listUsers":[)" + users + "]}";
    }

    Ref<UserTopService> service = get<UserTopService>();
    std::string said;
};

TEST_F(Tops, areLoadedOnceWithTheirFacesAndForgottenAtTheLogout) {
    load(2);
    load(2);
    EXPECT_EQ(server.asked, R"(getTop {"topId":2})");
    EXPECT_EQ(server.questions, 1);
    answer(
        R"({"listUsers":[{"globalUserId":"a","gain":9},{"globalUserId":" ","gain":8},{"globalUserId":"me","gain":7},
        {"globalUserId":"b","gain":0},{"gain":3}]})");
    EXPECT_EQ(server.asked, R"(getUsersAvatarList {"globalUserIds":"a,me"})");
    EXPECT_EQ(said, "");
    EXPECT_FALSE(service->getTopUsersByType(2));
    answer(R"({"users":[]})");
    EXPECT_EQ(said, "a:9 me:7 ");
    EXPECT_EQ(service->getTopUsersByType(2)->size(), 2u);
    load(2);
    EXPECT_EQ(server.questions, 2);
    load(8);
    EXPECT_EQ(server.asked, R"(getTop {"topId":8})") << "another ranking";

    // What still comes for the old player isn't kept for the next one.
    get<session::PlayerEnd>()->empty();
    answer(R"({"listUsers":[]})");
    for (const int type : {2, 8})
        EXPECT_FALSE(service->getTopUsersByType(type));
    load(2);
    EXPECT_EQ(server.asked, R"(getTop {"topId":2})");
}

TEST_F(Tops, repairDoubledAnswers) {
    const std::pair<const char*, const char*> cases[] = {{"aabbcc", "a:5 b:5 c:5 "},
                                                         {"aa", "a:5 a:5 "},
                                                         {"abab", "a:5 b:5 a:5 b:5 "},
                                                         {"aab", "a:5 b:5 "},
                                                         {"", ""}};
    int type = 0;
    for (const auto& [ids, shown] : cases) {
        said = "nothing";
        load(type);
        answer(ranking(ids));
        if (*ids) answer(R"({"users":[]})");
        EXPECT_EQ(said, shown) << ids;
        type = type == 3 ? 6 : type + 1;
    }
}

TEST_F(Tops, failAfterThreeTriesAndLoadAnew) {
    EXPECT_THROW(service->getTopData(4), ArgumentError);
    EXPECT_THROW(service->getTopUsersByType(10), ArgumentError);
    load(0);
    for (int i = 0; i < 3; ++i)
        answer("{}");
    EXPECT_EQ(said, "Fail to load top");
    EXPECT_EQ(server.questions, 3);
    load(0);
    EXPECT_EQ(server.questions, 4);
    answer(ranking("a"));
    for (int i = 0; i < 3; ++i)
        answer("{}", "error");
    EXPECT_EQ(said, "Fail to load top");
    EXPECT_EQ(server.questions, 7);
    EXPECT_FALSE(service->getTopUsersByType(0));
}

} // namespace
