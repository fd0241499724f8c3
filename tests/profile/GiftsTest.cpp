#include "profile/Gifts.h"

#include <gtest/gtest.h>

#include "support/TestScreen.h"

using namespace poker;
using namespace poker::profile;

namespace {

struct SlideShow : testing::Test {
    SlideShow() {
        gifts->setPadding(2.5);
        gifts->listen(Gifts::TOUCH_GIFT_AVATAR, unowned([this](int id) { touched = id; }));
        screen.stage->addChild(gifts);
    }
    Ref<Gift> add(int id) {
        const auto gift = make<GiftWithTexture>(id);
        gift->setTexture(Texture::fromBitmap(Bitmap(50, 25)));
        gifts->addGift(gift);
        return gift;
    }
    // Which gifts can be seen.
    std::string shown() {
        std::string ids;
        for (std::size_t i = 0; i < gifts->numChildren(); ++i) {
            const auto& gift = dynamic_cast<Gift&>(*gifts->childAt(i));
            if (gift.alpha() > 0) ids += std::to_string(gift.id()) + (gift.alpha() < 1 ? "~" : "");
        }
        return ids;
    }
    std::string shownAfter(double seconds) {
        screen.pass(seconds * 1000);
        return shown();
    }

    TestScreen screen;
    Ref<Gifts> gifts = make<Gifts>();
    int touched = 0;
};

TEST_F(SlideShow, FitsGiftsOnceThereIsASize) {
    const Ref<Gift> gift = add(1);
    screen.frame();
    gifts->setSize(25, 25);
    screen.frame();
    EXPECT_EQ(gift->bounds(), (Rectangle{2.5, 7.5, 20, 10}));
    gifts->setSize(45, 25);
    screen.frame();
    EXPECT_EQ(gift->bounds(), (Rectangle{12.5, 7.5, 20, 10})) << "it keeps its scale";
}

TEST_F(SlideShow, ShowsOneAfterAnother) {
    gifts->setSize(25, 25);
    add(1);
    add(1);
    EXPECT_EQ(gifts->numChildren(), 1U);
    EXPECT_EQ(shownAfter(0.5), "1~");
    EXPECT_EQ(shownAfter(20), "1") << "a single one stays";
    add(2);
    EXPECT_EQ(shownAfter(0.5), "1~2~") << "the second one comes at once";
    screen.tap(*gifts);
    EXPECT_EQ(touched, 2);
    add(3);
    EXPECT_EQ(shownAfter(4), "2");
    EXPECT_EQ(shownAfter(2), "3");
    EXPECT_EQ(shownAfter(5), "1");
    gifts->removeGiftById(1);
    EXPECT_EQ(shownAfter(1.5), "2") << "the first of those that are left";
    EXPECT_EQ(shownAfter(3.5), "3") << "the turns go on";
    gifts->removeGiftById(2);
    EXPECT_EQ(shownAfter(20), "3");
}

TEST_F(SlideShow, TwoAtOnceBeginWithTheFirst) {
    gifts->setSize(25, 25);
    add(1);
    add(2);
    EXPECT_EQ(shownAfter(4), "1");
    EXPECT_EQ(shownAfter(2.5), "2");
    gifts->removeAll();
    screen.pass(2000);
    EXPECT_EQ(screen.animator.count(), 0U);
    screen.tapAt({12, 12});
    EXPECT_EQ(touched, 0);
    add(1);
    EXPECT_EQ(shownAfter(2), "1");
}

} // namespace
