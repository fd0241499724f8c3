#include <gtest/gtest.h>

#include <cstdio>

#include "bonus/BonusService.h"
#include "display/GpuContext.h"
#include "display/Painter.h"
#include "display/Png.h"
#include "foundation/settings/SettingsManager.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "kit/ToggleButton.h"
#include "lobby/TopLobbyView.h"
#include "lobby/banners/LobbyBanners.h"
#include "lobby/popups/FirstPopups.h"
#include "lobby/popups/PopupBenefitOfferWallView.h"
#include "lobby/popups/PopupLoyaltyView.h"
#include "lobby/popups/PopupMobileLinkView.h"
#include "lobby/popups/RateUsPopup.h"
#include "market/MarketService.h"
#include "market/billing/MockBillingManager.h"
#include "player/user/RateUsData.h"
#include "runtime/WebBrowser.h"
#include "social/SocialService.h"
#include "social/WallPostEvent.h"
#include "support/TestWindow.h"
#include "support/TestWindows.h"

using namespace poker;
using namespace poker::lobby;
using foundation::SettingName;
using player::RateUsData;

namespace {

// What the lobby offers by itself.
struct Invitations : testing::Test, TestWindows {
    Invitations() {
        assets::AssetUtil::getInstance()->addTextureAtlas("lobby", Texture::fromBitmap(Bitmap(4, 4)),
                                                          "<TextureAtlas/>");
        RateUsData::isShowRateUs = RateUsData::settingsShowRateUs = false;
        setStores("https://store.example/poker");
    }
    void setStores(const char* link) {
        for (const char* name : {"googlePlayLink", "appleAppStoreLink"})
            get<foundation::ApplicationProperties>()->setProperty(name, link);
    }

    // Both end so many seconds from now.
    void answerMarket(int sale, int doubled) {
        const auto product = [](const char* offer, int type, int seconds) {
            const double end = foundation::CurrentDateTimeUtil::getServerDateTime() + 1000.0 * seconds;
            return Json::object({{"id", type},
                                 {"offerId", offer},
                                 {"currency", 0},
                                 {"amount", 10},
                                 {"totalAmount", 10},
                                 {"price", 1},
                                 {"actionType", type},
                                 {"endDateMilliseconds", end}});
        };
        const auto goods = [](const Json::Array& products) {
            return toJson(Json::object({{"goods", products}}));
        };
        pass(1100); // for the store
        billing.answer(goods({product("chips1", 0, 0), product("chips1_v2", 1, doubled)}));
        pass(1);
        billing.answer(goods({product("sale", 2, sale)}));
        pass(1100);
    }
    void openMarket() {
        get<social::SocialService>()->auth("LOCAL");
        injector().map<market::IInAppBillingManager>().toValue(make<market::MockBillingManager>());
        loop.settle();
    }
    void sitDown() { get<game::CurrentGame>()->announce(injector().create<game::PokerGameModel>()); }

    TestWindow<popup::MarketOpening> market{*this};
};

TEST_F(Invitations, bannersTakeTurnsAndLeaveNoGap) {
    const auto slot = make<LayoutGroup>();
    stage->addChild(slot);
    BannerManager manager(*slot);
    const Ref<DisplayObject> first = make<Quad>(10, 10);
    const Ref<DisplayObject> second = make<Quad>(10, 10);
    const auto shown = [&] { return slot->numChildren() == 1 ? slot->childAt(0) : nullptr; };
    manager.addBanner(first);
    manager.addBanner(second);
    manager.addBanner(first);
    EXPECT_EQ(manager.banners().size(), 2U);
    EXPECT_EQ(shown(), first.get());
    EXPECT_EQ(first->alpha(), 1);
    pass(10'000);
    EXPECT_EQ(slot->numChildren(), 2U);
    pass(1600);
    EXPECT_EQ(shown(), second.get());
    EXPECT_EQ(second->alpha(), 1);
    pass(9100); // while the first fades in
    manager.removeBanner(first, true);
    pass(1600);
    EXPECT_EQ(shown(), second.get()) << "it comes back";
    EXPECT_EQ(second->alpha(), 1);
    manager.removeBanner(second);
    EXPECT_EQ(slot->numChildren(), 0U);
    manager.addBanner(second);
    EXPECT_EQ(shown(), second.get());
}

TEST_F(Invitations, theTopBarShowsTheOffersThatRun) {
    openMarket();
    const auto bar = TopLobbyView::create(683, 77);
    stage->addChild(bar);
    frame();
    answerMarket(30, 60);
    const LobbyBanners& banners = *bar->banners();
    ASSERT_TRUE(banners.benefit());
    ASSERT_TRUE(banners.doubled());
    tap(*banners.benefit());
    ASSERT_EQ(market.openings.size(), 1U);
    EXPECT_EQ(market.openings[0].openPage, "action.caption");

    bar->createVideoAdvertisingButton();
    frame();
    EXPECT_LT(banners.x() + banners.width(), bar->videoButton()->x());
    pass(30'000);
    EXPECT_FALSE(banners.benefit()) << "the sale is over";
    ASSERT_TRUE(banners.doubled());
    pass(2000);
    tap(*banners.doubled());
    EXPECT_EQ(market.openings.back().openPage, "chips.caption");
}

TEST_F(Invitations, aNarrowBannerStaysHigh) {
    const auto banners = make<LobbyBanners>(640, 77);
    banners->showOfferWallBannerButton(100);
    banners->fit(0, 1000, 0);
    const double height = banners->offerWall()->explicitHeight();
    banners->fit(0, 130, 0); // all that there is at 5:3
    EXPECT_TRUE(banners->visible());
    EXPECT_GT(banners->offerWall()->explicitHeight(), 0.6 * height);
    banners->fit(0, 40, 0);
    EXPECT_FALSE(banners->visible());
}

TEST_F(Invitations, nothingOpensOverATable) {
    openMarket();
    commands().run<ShowMarketActionPopupCommand>();
    answerMarket(30, 60);
    EXPECT_EQ(market.openings.size(), 1U);
    commands().run<GetMobileInstallAwardedCommand>();
    sitDown();
    server.answer(R"({"currencyId":3,"amount":5,"isAwarded":false})");
    commands().run<ShowMarketActionPopupCommand>();
    RateUsData::isShowRateUs = RateUsData::settingsShowRateUs = true;
    commands().run<ShowRateUsPopupCommand>();
    pass(10);
    EXPECT_EQ(market.openings.size(), 1U);
    EXPECT_EQ(popups->popupsCount(), 0U);
}

TEST_F(Invitations, theLoyaltyBonusIsOfferedWhereSomebodyPosts) {
    commands().run<bonus::InitBonusesCommand>();
    player::UserProfileContract record;
    record.globalUserId = "me";
    record.reputation = 0;
    record.visitsInARowCounter = 3;
    user->setProfileModel(record);
    const int before = server.questions;
    commands().run<ShowLoyaltyBonusCommand>();
    EXPECT_EQ(server.questions, before);
    int posts = 0;
    bus().listen(social::WallPostEvent::POST_LOYALTY, unowned([&] { ++posts; }));
    commands().run<ShowLoyaltyBonusCommand>();
    server.answer(R"({"bonusConfig":{"timePeriod":60,"bonusList":[]},"lastTimeCollected":""})");
    pass(1);
    const auto loyalty = popups->getPopup<PopupLoyaltyView>();
    ASSERT_TRUE(loyalty);
    loyalty->raise(PopupLoyaltyView::BUTTON_SHARE_TRIGGERED);
    EXPECT_EQ(posts, 1);
    EXPECT_EQ(popups->popupsCount(), 0U);
}

TEST_F(Invitations, theGameIsRatedOnceAtARoundLevel) {
    const auto settings = get<foundation::SettingsManager>();
    std::string visited;
    const auto browser = std::exchange(WebBrowser::show, [&](const std::string& page) { visited = page; });
    get<foundation::ApplicationProperties>()->setProperty("googlePlayLink", "http://localhost/store");
    RateUsData::settingsShowRateUs = true;
    const auto leaveTable = [&] {
        commands().run<ShowRateUsPopupCommand>();
        return popups->getPopup<RateUsPopup>();
    };
    RateUsData::setPokerLevel(4);
    EXPECT_FALSE(leaveTable());
    RateUsData::setPokerLevel(5);
    ASSERT_TRUE(leaveTable());
    popups->getPopup<RateUsPopup>()->raise(RateUsPopup::CANCEL);
    EXPECT_TRUE(settings->getSettingValue(SettingName::SHOW_RATE_US));
    EXPECT_FALSE(leaveTable()) << "until the next round level";
    RateUsData::setPokerLevel(10);
    leaveTable()->raise(RateUsPopup::COMPLETE);
    EXPECT_EQ(visited, "http://localhost/store");
    EXPECT_FALSE(settings->getSettingValue(SettingName::SHOW_RATE_US));
    RateUsData::setPokerLevel(15);
    EXPECT_FALSE(leaveTable()) << "he has done it";

    settings->setSetting(SettingName::SHOW_RATE_US, true);
    RateUsData::settingsShowRateUs = true;
    leaveTable();
    frame();
    all<Check>().front()->setSelected(true);
    popups->closeAll(); // as a touch beside it does
    EXPECT_FALSE(settings->getSettingValue(SettingName::SHOW_RATE_US));
    RateUsData::setPokerLevel(20);
    EXPECT_FALSE(leaveTable());
    WebBrowser::show = browser;
}

TEST_F(Invitations, whoHasBeenPaidForThePhoneIsNotInvitedAgain) {
    const int before = server.questions;
    for (const char* here : {"http://127.0.0.1:8674/store.html", "http://localhost/", "http://[::1]/"}) {
        setStores(here);
        commands().run<GetMobileInstallAwardedCommand>();
        EXPECT_EQ(server.questions, before) << "no phone gets to " << here;
    }
    setStores("https://store.example/poker");
    commands().run<GetMobileInstallAwardedCommand>();
    server.answer(R"({"currencyId":3,"amount":5,"isAwarded":true})");
    EXPECT_EQ(popups->popupsCount(), 0U);
    commands().run<GetMobileInstallAwardedCommand>();
    server.answer(R"({"currencyId":3,"amount":5,"isAwarded":false})");
    ASSERT_TRUE(popups->isPopupShowing<PopupMobileLinkView>());
    frame();
    all<Check>().front()->setSelected(true);
    EXPECT_TRUE(get<foundation::SettingsManager>()->getSettingValue(SettingName::DO_NOT_SHOW_MOBILE_LINKS));
}

TEST_F(Invitations, aCameraReadsWhereToGetTheProgramForAPhone) {
    const auto properties = get<foundation::ApplicationProperties>();
    properties->setProperty("googlePlayLink", "http://localhost/google?id=1&from=poker");
    properties->setProperty("appleAppStoreLink", "http://localhost/apple");
    stage->addChild(make<PopupMobileLinkView>());
    frame();
    const HiddenGpu gpu;
    Painter painter;
    std::filesystem::create_directories(folders.root);
    const std::string picture = folders.root / "codes.png";
    writePng(picture, painter.toBitmap(*stage, 1366, 768));
    std::string read;
    FILE* reader = popen(("zbarimg --nodbus --quiet --raw " + picture).c_str(), "r");
    for (int c; (c = std::fgetc(reader)) != EOF;)
        read += static_cast<char>(c);
    pclose(reader);
    EXPECT_EQ(read, "http://localhost/google?id=1&from=poker\nhttp://localhost/apple\n");
}

} // namespace
