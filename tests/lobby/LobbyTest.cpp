#include <gtest/gtest.h>

#include "assets/AssetUtil.h"
#include "display/GpuStage.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/events/EnterGameEvent.h"
#include "foundation/format/Capitals.h"
#include "game/PokerGameModel.h"
#include "game/flow/EnterGameCommand.h"
#include "kit/Button.h"
#include "lobby/BottomLobbyView.h"
#include "lobby/ExitGame.h"
#include "lobby/GameTypeView.h"
#include "lobby/LobbyView.h"
#include "popup/CloseViewManager.h"
#include "popup/PopupRootContainer.h"
#include "runtime/InputEvents.h"
#include "support/TestPlayer.h"
#include "support/TestStage.h"
#include "table/EnterGameTablePayload.h"

using namespace poker;
using namespace poker::lobby;
using foundation::ApplicationEvent;
using foundation::EnterGameEvent;

namespace {

// A lobby's part on the stage, with its mediator.
struct Lobby : testing::Test, TestPlayer {
    Lobby() {
        for (const char* name : {"SelectTable", "PlayNow", "VideoTable", "Tourney"}) {
            assets::AssetUtil::getInstance()->addTexture(std::string("gameTypeButton_icon") + name,
                                                         Texture::fromBitmap(Bitmap(4, 4)));
        }
        const auto map = get<MediatorMap>();
        stage->objectAdded.add(bind(map.get(), &MediatorMap::mediate));
        stage->objectRemoved.add(bind(map.get(), &MediatorMap::unmediate));
    }
    ~Lobby() override { stage->removeChildren(); }

    static Button* button(DisplayContainer& group, std::string_view name) {
        for (std::size_t i = 0; i < group.numChildren(); ++i) {
            auto* child = dynamic_cast<DisplayContainer*>(group.childAt(i));
            if (!child) continue;
            if (auto* found = dynamic_cast<Button*>(child); found && found->name() == name) return found;
            if (Button* found = button(*child, name)) return found;
        }
        return nullptr;
    }
    Button& button(const EventType& type) {
        ValidationQueue::get().validateAll();
        return *button(*stage, type.name);
    }

    Ref<GpuStage> stage = make<GpuStage>(683, 384);
};

TEST_F(Lobby, playNowSeatsWhoeverHasEnoughChips) {
    holdBalances(R"({"0":3999})");
    const auto types = make<GameTypeView>(683, 250);
    stage->addChild(types);
    EXPECT_FALSE(button(GameTypeView::PLAY_NOW_TYPE).isEnabled());
    EXPECT_FALSE(button(GameTypeView::TOURNEY_TYPE).isEnabled());
    user->currencies().update(player::CurrencyType::CHIPS, 4000);
    EXPECT_TRUE(button(GameTypeView::PLAY_NOW_TYPE).isEnabled());
    user->currencies().update(player::CurrencyType::CHIPS, 70000);

    game::EnterGameCommand::unmap(events());
    Ref<table::EnterGameTablePayload> wanted;
    bus().listen(EnterGameEvent::ENTER_GAME,
                 unowned([&](EnterGameEvent& event) { wanted = event.tablePayload(); }));
    button(GameTypeView::PLAY_NOW_TYPE).raise(ControlEvent::TRIGGERED);
    ASSERT_TRUE(wanted);
    EXPECT_TRUE(wanted->fastSitDown());
    EXPECT_EQ(toJson(*wanted->criteria()),
              toJson(table::TableCriteria{.amount = 70000,
                                          .pokerType = table::PokerType::HOLDEM,
                                          .gameType = table::GameType::REGULAR,
                                          .videoType = table::VideoType::NOT_VIDEO}));
}

TEST_F(Lobby, theBarNamesTheTableThatTheLobbyShows) {
    for (const char* name : {"LobbyBottomBackGround", "LobbyBottomInfoPanel"})
        assets::AssetUtil::getInstance()->addTexture(name, Texture::fromBitmap(Bitmap(4, 4)));
    const auto game = injector().create<game::PokerGameModel>();
    const auto table = make<table::TableModel>();
    table->init({.id = 7,
                 .minBlind = 2500,
                 .pokerType = "OMAHA",
                 .gameType = "REGULAR",
                 .placesCount = 5,
                 .name = "Oslo"});
    game->initGame(table);
    get<RememberedEvents>()->remember(ApplicationEvent::CREATE_WEBCAM_POKER_GAME);
    bus().raise(ApplicationEvent::CREATE_WEBCAM_POKER_GAME, game);
    const auto bar = make<WebCamBottomLobbyView>(46);
    stage->addChild(bar);
    ValidationQueue::get().validateAll();
    EXPECT_EQ(bar->info().tableLine(), "Oslo - 2.5K/5K") << "announced before the bar came";
    EXPECT_EQ(bar->info().pokerTypeLine(), "OMAHA");
    bus().raise(ApplicationEvent::CHANGE_WEBCAM_POKER_GAME);
    EXPECT_EQ(bar->info().tableLine(), "");
}

TEST_F(Lobby, theBackKeyAsksBeforeTheProgramEnds) {
    holdBalances(R"({"0":100})");
    assets::AssetUtil::getInstance()->addTexture("shadow_texture", Texture::fromBitmap(Bitmap(4, 4)));
    const auto native = make<TestStage>();
    injector().map<Stage>("nativeStage").toValue(native);
    injector().map<popup::CloseViewManager>().toValue(make<popup::CloseViewManager>(*native));
    const auto popups = get<popup::PopupManager>();
    const auto layer = make<popup::PopupRootContainer>();
    stage->addChild(make<LobbyView>());
    stage->addChild(layer);
    popups->setRoot(layer);
    ValidationQueue::get().validateAll();
    const auto press = [&](Key key) {
        native->raise(KeyEvent::KEY_DOWN, key, false, false);
        return popups->isPopupShowing<PopupExitGameView>();
    };
    EXPECT_FALSE(press(Key::ENTER));
    EXPECT_TRUE(press(Key::BACK));
    EXPECT_FALSE(press(Key::BACK));
    EXPECT_TRUE(press(Key::BACK));
    popups->closeAll(true);
}

TEST(Capitals, followTheLanguage) {
    using foundation::Capitals;
    EXPECT_EQ(Capitals::of("video ödülü"), "VIDEO ÖDÜLÜ");
    Capitals::setLocaleID("tr");
    EXPECT_EQ(Capitals::of("video ısı"), "VİDEO ISI");
    Capitals::setLocaleID("en");
}

} // namespace
