#include <gmock/gmock.h>

#include <climits>

#include "assets/AssetUtil.h"
#include "assets/pictures/ImageService.h"
#include "assets/pictures/RemotePicture.h"
#include "display/Photo.h"
#include "display/Png.h"
#include "runtime/HttpClient.h"
#include "support/HttpServer.h"
#include "support/TestContext.h"

using namespace poker;
using namespace poker::assets;
using testing::ElementsAre;

namespace {

Bitmap bitmap(int width, int height) {
    Bitmap picture(width, height);
    for (std::size_t i = 0; i < picture.pixels.size(); ++i)
        picture.pixels[i] = i % 4 == 3 ? 255 : static_cast<std::uint8_t>(i * i >> 8);
    return picture;
}

// Somebody who shows a picture, and notes what it was told: a picture's width, or 0 for none.
struct Viewer : Object {
    void show(const Ref<Texture>& texture) {
        shown = texture;
        widths.push_back(texture ? texture->width() : 0);
        if (const auto next = std::exchange(onShow, {})) next();
    }
    RemotePicture picture{bind(this, &Viewer::show)};
    Ref<Texture> shown;
    std::vector<double> widths;
    std::function<void()> onShow;
};

struct RemotePictures : testing::Test {
    RemotePictures() {
        Injector& to = test.injector();
        to.map<AssetUtil>().toValue(make<AssetUtil>());
        to.map<HttpClient>().toSingleton();
        to.map<IImageService>().toSingleton<ImageService>();
        server.answer = [this](const HttpServer::Request& request) {
            const std::string path = request.line.substr(5, request.line.find(' ', 5) - 5);
            asked.push_back(path);
            return path.starts_with("held") ? ""
                   : files.contains(path)   ? files[path]
                                            : HttpServer::reply("", "404 No");
        };
        files["small.png"] = HttpServer::reply(toPng(bitmap(30, 20)));
        files["photo.jpg"] = HttpServer::reply(toJpeg(bitmap(50, 40), 85));
    }
    Ref<Viewer> viewer() { return test.injector().create<Viewer>(); }
    std::string url(const std::string& path) { return server.url("/" + path); }
    // What a new viewer is told.
    double load(const std::string& path) {
        const auto one = viewer();
        one->picture.load(url(path));
        EXPECT_TRUE(test.loop.waitFor([&] { return !one->widths.empty(); })) << path;
        return one->widths.at(0);
    }
    bool shows(const Ref<Viewer>& one) {
        return test.loop.waitFor([&] { return one->shown != nullptr; });
    }
    bool waitForRequests(std::size_t count) {
        return test.loop.waitFor([&] { return asked.size() >= count; });
    }
    // Sends a held request its answer.
    void deliver(std::size_t connection, const std::string& answer) {
        const int socket = server.connections.at(connection)->socket;
        ::send(socket, answer.data(), answer.size(), MSG_NOSIGNAL);
        ::shutdown(socket, SHUT_WR);
    }
    void settle() {
        test.loop.waitFor([rounds = 0]() mutable { return ++rounds > 20; });
    }

    TestContext test;
    HttpServer server;
    std::map<std::string, std::string> files;
    std::vector<std::string> asked;
};

TEST_F(RemotePictures, comeInTheOrderOfTheirPriorityTwoAtOnce) {
    const auto loader = make<LoaderManager>(test.injector().get<HttpClient>(), 2);
    for (const char* path : {"held1", "held2", "a"})
        loader->load(url(path));
    settle();
    EXPECT_TRUE(asked.empty()) << "not started yet";
    loader->start();
    loader->load(url("b"));
    loader->load(url("urgent"), INT_MAX);
    loader->load(url("mostUrgent"), INT_MAX);
    loader->load(url("beforeTheLast"), 1);
    loader->load(url("afterTheNext"), -1);
    EXPECT_THROW(loader->load(url("b")), Error);
    ASSERT_TRUE(waitForRequests(2));
    settle();
    EXPECT_EQ(asked.size(), 2u);
    deliver(0, files["small.png"]);
    ASSERT_TRUE(waitForRequests(8));
    EXPECT_THAT(asked, ElementsAre("held1", "held2", "mostUrgent", "afterTheNext", "urgent", "a",
                                   "beforeTheLast", "b"));
}

TEST_F(RemotePictures, areLoadedOnceForAllWhoWantThem) {
    const auto first = viewer();
    const auto second = viewer();
    const auto small = viewer();
    first->picture.load(url("small.png"));
    second->picture.load(url("small.png"));
    small->picture.load(url("small.png"),
                        {.width = 15, .height = 15, .scaleMode = foundation::ScaleMode::PROPORTIONAL_INSIDE});
    ASSERT_TRUE(shows(small));
    EXPECT_EQ(first->shown->width(), 30);
    EXPECT_EQ(first->shown, second->shown);
    EXPECT_EQ(small->shown->width(), 15);
    EXPECT_EQ(small->shown->height(), 10);
    EXPECT_EQ(load("small.png"), 30);
    EXPECT_EQ(asked.size(), 1u);
}

TEST_F(RemotePictures, stayForAWhileWhenNobodyShowsThem) {
    const auto keeper = viewer();
    keeper->picture.load(url("small.png?0"));
    for (int i = 0; i <= 21; ++i) {
        files["small.png?" + std::to_string(i)] = files["small.png"];
        EXPECT_EQ(load("small.png?" + std::to_string(i)), 30);
    }
    EXPECT_EQ(asked.size(), 22u);
    load("small.png?0"); // shown all the time
    load("small.png?2"); // the oldest but one
    EXPECT_EQ(asked.size(), 22u);
    load("small.png?1");
    EXPECT_EQ(asked.size(), 23u);
    // Held by its viewers only, of whom there is one.
    const Weak<Texture> texture = keeper->shown;
    keeper->shown = nullptr;
    keeper->picture.clear();
    test.injector().get<IImageService>().as<ImageService>()->setMaxUnretainedTextures(0);
    EXPECT_FALSE(texture);
}

TEST_F(RemotePictures, endWithTheirOwnerAndLeaveTheLineFree) {
    auto gone = viewer();
    const auto patient = viewer();
    const auto next = viewer();
    gone->picture.load(url("held1"));
    patient->picture.load(url("held2"));
    const auto alsoPatient = viewer();
    alsoPatient->picture.load(url("held1"));
    next->picture.load(url("small.png"));
    ASSERT_TRUE(waitForRequests(2));
    gone = nullptr; // another still waits for it
    settle();
    EXPECT_EQ(server.connections.size(), 2u);
    alsoPatient->picture.load(url("photo.jpg"));
    test.advance(999);
    settle();
    EXPECT_EQ(asked.size(), 2u) << "the connection rests";
    test.advance(1);
    ASSERT_TRUE(shows(next) && shows(alsoPatient));
    EXPECT_THAT(alsoPatient->widths, ElementsAre(50)) << "nothing of the picture it had asked for before";
    EXPECT_TRUE(patient->widths.empty());
}

TEST_F(RemotePictures, comeAfterTwoThatHang) {
    const std::vector all{viewer(), viewer(), viewer()};
    all[0]->picture.load(url("held1"));
    all[1]->picture.load(url("held2"));
    all[2]->picture.load(url("small.png"));
    ASSERT_TRUE(waitForRequests(2));
    settle();
    EXPECT_EQ(asked.size(), 2u);
    test.advance(30'000);
    EXPECT_TRUE(shows(all[2]));
    EXPECT_THAT(all[0]->widths, ElementsAre(0));
    EXPECT_THAT(all[1]->widths, ElementsAre(0));
}

TEST_F(RemotePictures, mayBeAskedForAndCancelledByThoseWhoHearOfThem) {
    const auto first = viewer();
    const auto second = viewer();
    first->onShow = [&] {
        files["late.png"] = files["small.png"];
        second->picture.clear();
        first->picture.load(url("late.png"));
    };
    files["late.png"] = HttpServer::reply("", "500 Busy");
    first->picture.load(url("late.png"));
    second->picture.load(url("late.png"));
    ASSERT_TRUE(shows(first));
    EXPECT_THAT(first->widths, ElementsAre(0, 30));
    EXPECT_TRUE(second->widths.empty());

    // One who ends itself while it is told, and one who wants another size.
    auto ending = viewer();
    ending->onShow = [&] { ending = nullptr; };
    ending->picture.load(url("photo.jpg"));
    first->onShow = [&] {
        first->picture.load(url("photo.jpg"),
                            {.width = 10, .height = 8, .scaleMode = foundation::ScaleMode::STRETCH});
    };
    first->picture.load(url("photo.jpg"));
    ASSERT_TRUE(test.loop.waitFor([&] { return first->widths.size() == 4; }));
    EXPECT_THAT(first->widths, ElementsAre(0, 30, 50, 10));
    EXPECT_FALSE(ending);
    // Both connections are there, and no more.
    for (const char* path : {"held1", "held2", "held3"})
        viewer()->picture.load(url(path));
    const std::vector waiting{viewer(), viewer(), viewer()};
    asked.clear();
    test.advance(1000);
    for (std::size_t i = 0; i < waiting.size(); ++i)
        waiting[i]->picture.load(url("held" + std::to_string(i + 4)));
    ASSERT_TRUE(waitForRequests(2));
    settle();
    EXPECT_EQ(asked.size(), 2u);
}

// Each is an answer, and whether the picture is asked for again.
TEST_F(RemotePictures, areMissingWhenTheyCannotBeHad) {
    const std::string photo = toJpeg(bitmap(300, 300), 85);
    std::string damaged = toPng(bitmap(30, 20));
    damaged[damaged.size() / 2] ^= 0x55;
    std::string scratched = photo;
    std::fill_n(scratched.begin() + static_cast<long>(photo.size() / 2), 2, '\xFF');
    scratched[photo.size() / 2 + 2] = '\xD9';
    // Claims 60000 × 60000 pixels.
    std::string huge = toPng(bitmap(1, 1));
    huge[18] = huge[22] = '\xEA';
    huge[19] = huge[23] = '\x60';
    std::string hugePhoto = photo;
    const std::size_t frame = photo.find("\xFF\xC0");
    for (const std::size_t i : {5, 7})
        hugePhoto[frame + i] = '\xEA';
    struct Case {
        const char* what;
        std::string answer;
        bool isAskedAgain = true;
    };
    const Case cases[] = {
        {"not there", HttpServer::reply("", "404 No"), false},
        {"not there any more", HttpServer::reply("", "410 Gone"), false},
        {"an outage", HttpServer::reply("", "503 Later")},
        {"no picture", HttpServer::reply("<html>")},
        {"nothing", HttpServer::reply("")},
        {"the line breaks off", "HTTP/1.1 200 OK\r\nContent-Length: 10000\r\n\r\n" + photo.substr(0, 900)},
        {"the file breaks off", HttpServer::reply(photo.substr(0, photo.size() / 2))},
        {"the drawing breaks off", HttpServer::reply(damaged.substr(0, damaged.size() - 40))},
        {"damaged drawing", HttpServer::reply(damaged)},
        {"damaged photo", HttpServer::reply(scratched)},
        {"far too large", HttpServer::reply(huge)},
        {"far too large a photo", HttpServer::reply(hugePhoto)},
    };
    for (const Case& one : cases) {
        const std::string path = std::to_string(asked.size());
        files[path] = one.answer;
        EXPECT_EQ(load(path), 0) << one.what;
        files[path] = files["small.png"];
        EXPECT_EQ(load(path), one.isAskedAgain ? 30 : 0) << one.what;
    }
    EXPECT_NE(test.log().back().find("image load error. url: {0} error: {1}"), std::string::npos);

    asked.clear();
    for (const std::string& address :
         {std::string(), std::string("http://localhost/a.png"), url("a.atf?x=1")}) {
        const auto one = viewer();
        one->picture.load(address);
        EXPECT_THAT(one->widths, ElementsAre(0)) << address;
    }
    EXPECT_TRUE(asked.empty());
    EXPECT_EQ(load("a.ATF"), 0);
    EXPECT_EQ(asked.size(), 1u);
}

TEST_F(RemotePictures, haveNoMorePixelsThanShow) {
    files["large.jpg"] = HttpServer::reply(toJpeg(bitmap(3000, 1500), 50));
    files["large.png"] = HttpServer::reply(toPng(bitmap(2000, 20)));
    for (const auto& [path, width, height] : {std::tuple{"large.jpg", 3000, 1500}, {"large.png", 2000, 20}}) {
        const auto one = viewer();
        one->picture.load(url(path));
        ASSERT_TRUE(shows(one));
        EXPECT_NEAR(one->shown->width(), width, 1);
        EXPECT_NEAR(one->shown->height(), height, 1);
        EXPECT_LE(one->shown->pixels()->width(), 1024);
        EXPECT_GE(one->shown->pixels()->width(), 512);
    }
    test.injector().get<AssetUtil>()->setScaleFactor(5.6);
    const auto sharp = viewer();
    sharp->picture.load(url("small.png"));
    ASSERT_TRUE(shows(sharp));
    EXPECT_EQ(sharp->shown->width(), 30);
    EXPECT_EQ(sharp->shown->pixels()->width(), 30);
    EXPECT_EQ(sharp->shown->pixels()->height(), 20);
}

} // namespace
