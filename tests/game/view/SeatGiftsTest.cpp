#include "game/view/seats/PlayerGiftsMediator.h"

#include <gtest/gtest.h>

#include "assets/pictures/IImageService.h"
#include "foundation/events/ApplicationEvent.h"
#include "game/view/IGameObjectDescriptor.h"
#include "player/gifts/GiftsService.h"
#include "profile/Gifts.h"
#include "support/FiveSeats.h"
#include "support/TestWindow.h"
#include "support/TestWindows.h"

namespace poker::game {
namespace {

struct Pictures final : Object, assets::IImageService {
    void load(const Text& url, assets::ILoadImageListener& asker, const assets::ImageData&, int) override {
        waiting.emplace_back(url, &asker);
    }
    void cancel(const Text&, const assets::ILoadImageListener& asker) override {
        std::erase_if(waiting, [&](const auto& each) { return each.second == &asker; });
    }
    void releaseTexture(const Ref<Texture>&) override { --held; }
    void bring(std::string_view name) {
        for (const auto& [url, asker] : std::exchange(waiting, {})) {
            if (url.find(name) == std::string::npos) {
                waiting.emplace_back(url, asker);
            } else {
                ++held;
                asker->onLoadImageComplete(texture, {});
            }
        }
    }

    std::vector<std::pair<std::string, assets::ILoadImageListener*>> waiting;
    Ref<Texture> texture = Texture::fromBitmap(Bitmap(50, 50));
    int held = 0;
};

// Anna sits at the table with four gifts, two of them alike.
struct SeatGifts : testing::Test {
    SeatGifts() {
        test.injector().map<assets::IImageService>().toValue(pictures);
        test.get<foundation::ApplicationProperties>()->setProperty("assetAddress", "http://assets/");
        test.get<player::GiftsService>()->getGiftsConfig();
        test.server.answer(R"({"presentsList":[{"presentId":1,"visible":true,"iconUrl":"rose"},
                                               {"presentId":2,"visible":true,"iconUrl":"cake"},
                                               {"presentId":3,"visible":true,"iconUrl":"beer"}]})");
        test.loop.settle();
        const auto tables = test.get<IGameObjectDescriptor>();
        openFiveSeats(*game, *tables);
        view = make<PlaceView>(1, *game->metaTable,
                               PlaceView::Layers{make<DisplayContainer>(), make<DisplayContainer>(),
                                                 make<CardPool>(game->metaTable->measures)});
        test.injector().map<PlaceView>().toValue(view);
        mediator = test.injector().create<PlayerGiftsMediator>();
        mediator->initialize();
        test.bus().raise(foundation::ApplicationEvent::CREATE_GAME, game);
        sit("anna");
        EXPECT_EQ(test.server.asked, R"(getUserPresents {"targetUserId":"anna"})");
        test.server.answer(R"({"presents":[{"id":1,"presentId":1},{"id":2,"presentId":1},
                                           {"id":3,"presentId":2},{"id":4,"presentId":3}]})");
        test.loop.settle();
    }
    ~SeatGifts() override { mediator->destroy(); }
    void sit(const std::string& guid) {
        tell(*game, {.guid = guid, .balance = 1000, .action = 7, .index = 1, .playerCards = {}});
    }
    std::string shown() const {
        std::string ids;
        for (int id = 1; id < 9; ++id) {
            if (view->player().gifts().getGiftById(id)) ids += std::to_string(id);
        }
        return ids;
    }

    TestWindows test;
    Ref<Pictures> pictures = make<Pictures>();
    TestWindow<popup::ReceivedGiftOpening> opened{test};
    Ref<PokerGameModel> game = test.injector().create<PokerGameModel>();
    Ref<PlaceView> view;
    Ref<PlayerGiftsMediator> mediator;
};

TEST_F(SeatGifts, ShowEachGiftThatHasItsPicture) {
    pictures->bring("http://assets/gifts/rose_050.png");
    EXPECT_EQ(shown(), "12") << "both, though they are alike";
    player::UserGiftsModel& given =
        game->places().getPlaceByIndex(1)->pokerPlayerModel()->userModel()->gifts();
    given.deleteGift(given.getGiftById(3));
    given.deleteGift(given.getGiftById(2));
    pictures->bring("cake");
    EXPECT_EQ(shown(), "1");
    const auto beer = make<player::UserGiftItemModel>();
    beer->id = 5;
    beer->iconUrl = "beer";
    given.addGift(beer);
    pictures->bring("beer");
    EXPECT_EQ(shown(), "145");
    EXPECT_EQ(pictures->held, 3);
}

TEST_F(SeatGifts, OpenByATouchWhileTheyAreThere) {
    for (const int id : {3, 9})
        view->player().gifts().raise(profile::Gifts::TOUCH_GIFT_AVATAR, id);
    ASSERT_EQ(opened.openings.size(), 1U);
    EXPECT_EQ(opened.openings[0].userOwner->globalUserId(), "anna");
    EXPECT_EQ(opened.openings[0].gift->id, 3);
}

TEST_F(SeatGifts, GoWithTheirPlayer) {
    pictures->bring("rose");
    EXPECT_EQ(shown(), "12");
    sit("");
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(pictures->held, 0);
    EXPECT_TRUE(pictures->waiting.empty());
}

} // namespace
} // namespace poker::game
