#include <numbers>

#include "GalleryTheme.h"
#include "Pages.h"
#include "Program.h"
#include "assets/pictures/RemotePicture.h"
#include "game/view/seats/PokerPlayerView.h"
#include "player/currencies/Currency.h"
#include "popup/CloseViewManager.h"
#include "profile/AvatarProgress.h"
#include "profile/Gifts.h"
#include "profile/PopUpMenu.h"
#include "profile/RadioExchange.h"
#include "profile/VideoAvatar.h"

// Faces and amounts, in every state.
namespace poker::gallery {

namespace {

using namespace profile;
using player::CurrencyType;

// What a camera sees: a sky with a sun that wanders.
Bitmap landscape(int width, int height, double sun) {
    Bitmap bitmap(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const bool isSun = std::hypot(x - sun * width, y - 0.4 * height) < 0.2 * height;
            const bool isLand = y > height * (0.75 + 0.08 * std::sin(x * 12.0 / width));
            const std::uint32_t color = isLand ? 0x2E7D32 : isSun ? 0xFFD54F : 0x4FA3D9;
            std::uint8_t* pixel = bitmap.at(x, y);
            for (int i = 0; i < 3; ++i)
                pixel[i] = static_cast<std::uint8_t>(color >> (16 - 8 * i));
            pixel[3] = 255;
        }
    }
    return bitmap;
}

struct TestCamera final : Object, IVideoSource {
    std::uint32_t decodedFrames() const override { return ++count; }
    const Bitmap& picture() const override {
        return newest = landscape(160, 120, 0.5 + 0.4 * std::sin(count * 0.05));
    }
    mutable std::uint32_t count = 0;
    mutable Bitmap newest;
};

Ref<DisplayObject> amounts(GpuStage&) {
    auto all = make<StageGroup>();
    auto rows = all->add(Column{.gap = SMALL_INDENT, .padding = MEDIUM_INDENT});
    const auto show = []<class T>(const Ref<LayoutGroup>& row, Ref<T> amount, const char* text,
                                  int currency = CurrencyType::CHIPS) {
        amount->setCurrency(currency);
        amount->setText(text);
        return row->add(std::move(amount));
    };
    using Align = HorizontalAlign;
    using Side = CurrencyContainer::IconSide;
    auto plain = rows->add(Row{.gap = MEDIUM_INDENT});
    for (const int id : {CurrencyType::CHIPS, CurrencyType::COINS, CurrencyType::SMS, CurrencyType::RESPECTS})
        show(plain, make<CurrencyContainer>(), "12,500", id);
    for (const Side side : {Side::LEFT, Side::RIGHT}) {
        auto row = rows->add(Row{.gap = MEDIUM_INDENT});
        for (const Align align : {Align::LEFT, Align::CENTER, Align::RIGHT}) {
            auto amount = show(row, make<CurrencyContainer>(), "1,250");
            amount->setIconPosition(side);
            amount->setHorizontalAlign(align);
            amount->setBackGround(make<Quad>(1, 1, 0x0A2118));
            amount->setSize(120, 24);
        }
    }
    auto styled = rows->add(Row{.gap = MEDIUM_INDENT});
    for (const char* style : {"style_lobby_currency_container", "style_exchange_currency_container",
                              "style_market_currency_container"}) {
        auto amount = show(styled, make<CurrencyContainer>(), "1,250,000");
        amount->setStyleName(style);
        amount->setWidth(110);
    }
    auto plus = show(styled, make<IncreaseCurrencyContainer>(), "1,250,000");
    plus->setStyleName("style_lobby_currency_container");
    plus->setSize(130, 22);
    plus->setEnableTriggered(true);
    auto last = rows->add(Row{.gap = MEDIUM_INDENT});
    auto two = show(last, make<CurrencyContainer>(), "5,000");
    two->setHasAdditionalLabel(true);
    two->setAdditionalText("instead of 4,000");
    two->setSize(130, 36);
    for (const char* ray : {"RayTop_blue_background", "RayTop_gold_background"}) {
        auto price = show(last, make<RayCurrencyContainer>(), "25", CurrencyType::COINS);
        price->setRayTexture(picture(ray)->texture());
        price->setHorizontalAlign(Align::CENTER);
        price->setSize(80, 22);
    }
    for (const bool isSelected : {false, true}) {
        auto radio = last->add(make<RadioExchange>());
        radio->setStyleName("style_radio_market_exchange");
        radio->setIcon(picture("coins_currency", 50));
        radio->setText("1,250");
        radio->setSelected(isSelected);
        radio->setSize(100, 110);
    }
    return all;
}

class SeatWithGift final : public LayoutGroup {
public:
    SeatWithGift() { seat->gifts().setTweenTime(0); }
    void load(const std::string& url) { picture_.load(url); }
    Ref<game::PokerPlayerView> seat = add(make<game::PokerPlayerView>(make<GameAvatar>(), 51, 71));

private:
    void show(const Ref<Texture>& picture) {
        const auto gift = make<GiftWithTexture>(1);
        gift->setTexture(picture);
        seat->gifts().addGift(gift);
    }

    assets::RemotePicture picture_{bind(this, &SeatWithGift::show)};
};

// Of each language.
std::vector<std::string> longestActions() {
    const std::string language = spokenLanguage();
    std::vector<std::string> longest;
    for (const char* other : LANGUAGES) {
        speak(other);
        std::string& text = longest.emplace_back();
        double width = 0;
        for (const char* action : {"allin", "check", "fold", "raise", "call", "show", "muck", "away"}) {
            const auto field = TextRenderer::defaultFactory()();
            field->setText(phrase(std::string("game.gamePlayerStatus.") + action));
            field->validate();
            if (field->width() <= width) continue;
            width = field->width();
            text = field->text();
        }
    }
    speak(language);
    return longest;
}

Ref<DisplayObject> avatars() {
    auto all = make<PageGroup>();
    auto rows = all->add(Column{.gap = SMALL_INDENT, .padding = SMALL_INDENT});
    Program& program = Program::get();
    // Without a photo, and with a square, a wide and a tall one.
    const Ref<player::UserBaseModel> players[] = {program.user("Ann"),
                                                  program.user("Константин Константинопольский", 36, 1, true),
                                                  program.user("Çağla", 73, 3), program.user("Zoë", 110, 8)};
    auto plain = rows->add(Row{.gap = TINY_INDENT});
    plain->add(make<Avatar>()); // still waits
    for (const auto& player : players) {
        auto avatar = plain->add(make<Avatar>());
        avatar->setData(player);
        avatar->setSize(60, 60);
    }
    auto broad = plain->add(make<Avatar>());
    broad->setData(players[0]);
    broad->setSize(80, 57);
    for (const auto& player : players) {
        auto avatar = plain->add(make<ExtendedAvatar>());
        avatar->setData(player);
        avatar->setSize(60, 75);
    }
    // As large as at the table on each kind of screen.
    auto seats = rows->add(Row{.gap = TINY_INDENT});
    const double chips[] = {0, 950, 125000, 2500000, 3200000000};
    for (const Point& size : {Point{34, 49}, Point{47, 67}, Point{54, 77}}) {
        for (int i = 0; i < 4; ++i) {
            auto seat = seats->add(make<GameAvatar>());
            seat->setSize(size.x, size.y);
            seat->setData(players[i]);
            seat->updateBalance(chips[i + (i == 3)], false);
            seat->setVIP(i == 1);
            seat->setShowAwayView(i == 2);
            seat->setShowLossView(i == 3);
        }
    }
    // The smallest, with the longest that each language says there.
    auto actions = rows->add(Row{.gap = TINY_INDENT});
    for (const std::string& action : longestActions()) {
        auto seat = actions->add(make<GameAvatar>());
        seat->setSize(34, 49);
        seat->setData(players[0]);
        seat->showAction(0x1BA9FF, action);
    }
    auto last = rows->add(Row{.gap = TINY_INDENT});
    for (const double ratio : {0.0, 0.3, 0.7}) {
        auto ring = last->add(make<AvatarProgress>());
        ring->setSize(51, 71);
        ring->setRatio(ratio);
    }
    auto gifted = last->add(program.to.create<SeatWithGift>());
    gifted->seat->avatar().setData(players[1]);
    gifted->load(program.served("gifts", "rose", "_050"));
    auto camera = last->add(make<VideoAvatar>());
    camera->setSize(54, 77);
    camera->setNickName("Camera");
    camera->setStreamObject(make<TestCamera>());
    auto waiting = last->add(make<VideoAvatar>());
    waiting->setSize(54, 77);
    waiting->setData(players[1]);
    waiting->setShowLoadingBar(true);
    auto tile = last->add(make<LobbyVideoAvatar>());
    tile->setStreamObject(make<TestCamera>());
    tile->setNickName("Ann");
    tile->setTableName("Barcelona");
    tile->updateBalance(500, false);
    for (const bool isVideo : {false, true}) {
        auto seat = last->add(make<LobbyGameAvatar>());
        seat->setNickName("Борис");
        seat->setLevel(7);
        seat->setVideo(isVideo);
        if (isVideo) seat->setStreamObject(make<TestCamera>());
    }
    return all;
}

Ref<DisplayObject> menu(GpuStage&) {
    struct Seat final : LayoutGroup {
        Seat() {
            setSize(StageSize::width, StageSize::height);
            avatar = add(make<GameAvatar>(), CENTERED);
            avatar->setSize(54, 77);
            avatar->setNickName("Ann");
            std::vector<Any> items;
            for (const char* name : {"profile", "gift", "respect", "message", "claim"}) {
                items.emplace_back(PopUpMenuItem{.name = name,
                                                 .styleName = std::string("style_button_user_") + name,
                                                 .isEnabled = std::string(name) != "claim"});
            }
            menu->setDataProvider(make<ListCollection>(items));
            menu->setDefaultButtonSize(DEFAULT_POPUP_BUTTON_SIZE);
            menu->setTarget(avatar.get());
        }
        void draw() override {
            LayoutGroup::draw();
            if (std::exchange(isNew, false)) menu->show();
        }
        Ref<popup::CloseViewManager> backKey = gallery::backKey();
        Ref<GameAvatar> avatar;
        Ref<PopUpMenu> menu = make<PopUpMenu>();
        bool isNew = true;
    };
    return make<Seat>();
}

} // namespace

std::vector<Page> profilePages() {
    return {{"amounts", amounts}, {"avatars", avatars}, {"menu", menu}};
}

} // namespace poker::gallery
