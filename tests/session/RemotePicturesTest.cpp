#include <gtest/gtest.h>

#include "assets/pictures/ImageService.h"
#include "assets/pictures/RemotePicture.h"
#include "assets/resources/ResourceService.h"
#include "controls/Lists.h"
#include "controls/RemoteImage.h"
#include "foundation/time/TimeUtil.h"
#include "player/gifts/GiftsService.h"
#include "player/gifts/UserGiftsModel.h"
#include "player/user/AvatarsLoader.h"
#include "player/user/UserBaseModel.h"
#include "player/user/UserProfileModel.h"
#include "player/user/UserService.h"
#include "runtime/ProgramFiles.h"
#include "support/Loading.h"
#include "support/PlainPictures.h"
#include "support/TestScreen.h"
#include "support/TestSession.h"

using namespace poker;
using player::UserBaseModel;

namespace {

// A face and nothing else.
struct PlayerRow : ListItemRenderer {
    PlayerRow() {
        setSize(100, 40);
        face->setSize(40, 40);
        addChild(face);
    }
    void commitData() override { face->setUrl(data().object<UserBaseModel>()->profile().photoBigUrl()); }

    Ref<controls::RemoteImage> face = make<controls::RemoteImage>();
};

struct Shown : Object {
    assets::RemotePicture picture{bind(this, [this](const Ref<Texture>& shown) {
        texture = shown;
        isTold = true;
    })};
    Ref<Texture> texture;
    bool isTold = false;
};

struct RemotePictures : testing::Test {
    RemotePictures() {
        addPlainPictures();
        session.signIn();
        session.server->asked.add(
            unowned([this] { mostDownloads = std::max(mostDownloads, session.server->numDownloads()); }));
    }

    void frame() {
        session.loop.waitFor([rounds = 0]() mutable { return ++rounds > 2; });
        screen.pass(16);
    }
    bool waitFor(const std::function<bool()>& condition) {
        for (int i = 0; i < 2000 && !condition(); ++i)
            frame();
        return condition();
    }
    std::string address(const std::string& path) {
        return "http://127.0.0.1:" + std::to_string(session.server->httpPort()) + "/assets/" + path;
    }
    int numFacesAsked() const {
        int count = 0;
        for (const auto& [what, times] : session.server->requests)
            count += what.starts_with("/assets/faces/") ? times : 0;
        return count;
    }
    // Who has none ends as well.
    static bool isThere(const PlayerRow& row) { return row.face->texture() || !isLoading(*row.face); }

    TestSession session;
    TestScreen screen{session.loop, session.get<MediatorMap>()};
    std::size_t mostDownloads = 0;
};

TEST_F(RemotePictures, sixtyPlayersShowTheirFacesPageByPage) {
    constexpr int PLAYERS = 60;
    constexpr int PAGE = 20;
    player::AvatarsLoader::Ids ids;
    for (int i = 1; i <= PLAYERS; ++i) {
        const std::string id = "guest-" + std::to_string(i);
        server::Player& player = session.server->world.playerBySocialId("computer", id);
        player.globalUserId = id;
        player.social = Json::object({{"nickName", id}});
        player.face = i;
        ids.push_back(id);
    }
    const auto users = session.get<player::UserService>();
    const auto loader = session.injector().create<player::AvatarsLoader>();
    loader->isGlobalUserIdGuardCallback = [&](const Text& id) {
        return !users->getOrCreateUserBaseModel(id)->profile().isAvatarModelReady();
    };
    const auto list = make<controls::CustomList>();
    list->setSize(100, 300);
    list->setRowFactory([] { return make<PlayerRow>(); });
    list->setDataProvider(make<ListCollection>());
    screen.stage->addChild(list);

    const auto rows = [&] {
        std::vector<PlayerRow*> shown;
        for (int i = 0; i < static_cast<int>(list->dataProvider()->length()); ++i) {
            auto* row = dynamic_cast<PlayerRow*>(list->rowAt(i));
            if (row && row->stage()) shown.push_back(row);
        }
        return shown;
    };
    const auto areThere = [&] {
        return std::ranges::all_of(rows(), [](const PlayerRow* row) { return isThere(*row); });
    };
    for (int offset = 0; offset < PLAYERS; offset += PAGE) {
        player::AvatarsLoader::Ids page;
        loader->load(ids, offset, PAGE).then(unowned([&](const auto& loaded) { page = loaded; }));
        ASSERT_TRUE(waitFor([&] { return page.size() == PAGE; }));
        for (const Text& id : page)
            list->dataProvider()->add(users->getOrCreateUserBaseModel(id));
        list->scrollToIndex(offset + PAGE - 1, 0.3);
        for (int i = 0; i < 20; ++i)
            frame();
        ASSERT_TRUE(waitFor(areThere));
    }
    EXPECT_EQ(session.server->requests["getUsersAvatarList"], PLAYERS / PAGE);
    EXPECT_EQ(mostDownloads, 2u);

    // A fling has passed some without showing them.
    int asked = 0;
    for (const int index : {50, PLAYERS - 1, 50}) {
        asked = numFacesAsked();
        list->scrollToIndex(index, 0);
        frame();
        ASSERT_TRUE(waitFor(areThere));
    }
    EXPECT_EQ(numFacesAsked(), asked) << "what was just shown is kept";

    std::vector<Weak<Texture>> textures;
    int without = 0;
    for (PlayerRow* row : rows()) {
        const auto user = row->data().object<UserBaseModel>();
        const auto own = session.injector().create<Shown>();
        own->picture.load(user->profile().photoBigUrl());
        EXPECT_TRUE(own->isTold) << "its texture is kept";
        EXPECT_EQ(row->face->texture(), own->texture) << user->nickName();
        if (own->texture) {
            textures.emplace_back(own->texture);
        } else {
            ++without;
        }
    }
    EXPECT_GT(without, 0) << "every fifth";
    EXPECT_GT(textures.size(), 4u);
    screen.stage->removeChildren();
    session.get<assets::IImageService>().as<assets::ImageService>()->setMaxUnretainedTextures(0);
    for (const Weak<Texture>& texture : textures)
        EXPECT_FALSE(texture);
}

TEST_F(RemotePictures, endWhateverHappensToThem) {
    struct Case {
        const char* what;
        server::Script script;
    };
    const Case cases[] = {
        {"refused", {.isFailed = true}}, {"held", {.isHeld = true}},   {"late", {.delay = 5000}},
        {"never", {.isDropped = true}},  {"cut off", {.isCut = true}}, {"damaged", {.isDamaged = true}},
    };
    int face = 10;
    for (const Case& one : cases) {
        const std::string url = address("faces/" + std::to_string(++face) + "_big.jpg");
        server::Script script = one.script;
        script.method = "/" + std::to_string(face) + "_";
        session.server->play(script);
        const auto load = [&] {
            const auto shown = session.injector().create<Shown>();
            shown->picture.load(url);
            return shown;
        };
        const auto first = load();
        const auto other = session.injector().create<Shown>();
        other->picture.load(address("gifts/rose_150.png?" + std::to_string(face)));
        EXPECT_TRUE(waitFor([&] { return other->texture != nullptr; })) << one.what;
        if (script.isHeld) session.server->release();
        if (script.isDropped) session.advance(30'000);
        EXPECT_TRUE(waitFor([&] { return first->isTold; })) << one.what;
        EXPECT_EQ(first->texture != nullptr, script.isHeld || script.delay > 0) << one.what;
        const auto again = load();
        EXPECT_TRUE(waitFor([&] { return again->texture != nullptr; })) << one.what;
    }
}

TEST_F(RemotePictures, areThereForAllThingsOfTheCatalogues) {
    const auto ask = [&](const std::string& method) {
        for (const server::OperationRow& row : server::GameServer::operations())
            if (row.method == method) return row.run({*session.server, {}, nullptr});
        throw Error("no operation " + method);
    };
    using assets::ResourceService;
    const auto resources = session.get<ResourceService>();
    const auto check =
        [&](const Json& name,
            std::initializer_list<std::string (ResourceService::*)(const std::string&) const> urls) {
            for (const auto url : urls) {
                const std::string path = ((*resources).*url)(name.text()).substr(address("").size());
                EXPECT_TRUE(std::filesystem::exists(programFile("../server/pictures/" + path))) << path;
            }
        };
    const Json gifts = ask("getPresentsConfig")["presentsList"];
    for (const Json& gift : gifts.items())
        check(gift["iconUrl"], {&ResourceService::getSmallGiftURL, &ResourceService::getAverageGiftURL,
                                &ResourceService::getBigGiftURL});
    const Json collections = ask("getCollectionsConfig")["collectionsList"];
    for (const Json& collection : collections.items()) {
        for (const Json& item : collection["items"].items())
            check(item["itemIconURL"],
                  {&ResourceService::getSmallCollectionURL, &ResourceService::getBigCollectionURL});
    }
    const Json achievements = ask("getAchievementsConfig")["achievements"];
    for (const Json& achievement : achievements.items())
        check(achievement["achieveIconURL"],
              {&ResourceService::getSmallAchievementURL, &ResourceService::getBigAchievementURL});
}

TEST_F(RemotePictures, goWithGiftsOfComputerPlayers) {
    session.get<player::GiftsService>()->getGiftsConfig();
    ASSERT_TRUE(waitFor([&] { return session.get<player::GiftsService>()->getGiftById(1) != nullptr; }));
    const auto bruno = session.get<player::UserService>()->getOrCreateUserBaseModel("computer-12");
    bruno->getGifts();
    ASSERT_TRUE(waitFor([&] { return bruno->gifts().gifts().size() == 2; }));
    const auto& gift = *bruno->gifts().gifts().front();
    EXPECT_EQ(gift.senderId, "computer-11");
    EXPECT_LT(foundation::TimeUtil::parseDateFromISO8601(gift.creationDate),
              foundation::TimeUtil::parseDateFromISO8601(gift.displayTill));
}

} // namespace
