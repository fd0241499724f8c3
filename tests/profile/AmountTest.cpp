/*
 * Checks the look of currency amounts: which texture and colour belong to a currency id, where
 * icon and text stand for each mix of alignment settings, which colour the text gets, and when it
 * answers taps. The fixture puts an amount with a fixed text on the stage at a given size.
 * Positions are computed from the measured width of the text, so the checks don't depend on the
 * font.
 */
#include <gtest/gtest.h>

#include "assets/AssetUtil.h"
#include "player/currencies/Currency.h"
#include "profile/CurrencyContainer.h"
#include "profile/CurrencyStylerType.h"
#include "support/TestScreen.h"

using namespace poker;
using namespace poker::profile;

namespace {

using Align = HorizontalAlign;
using Side = CurrencyContainer::IconSide;
using Position = CurrencyContainer::LabelPosition;

struct Amount : testing::Test {
    template <class T = CurrencyContainer>
    Ref<T> show(double width, double height) {
        auto amount = make<T>();
        // Red on purpose: the label still comes out white until setFontStylesColor() is called.
        amount->setFontStyles({.font = "test", .size = 12, .color = 0xFF0000});
        amount->setText("1,250");
        amount->setSize(width, height);
        screen.stage->addChild(amount);
        return amount;
    }
    static TextRenderer& label(CurrencyContainer& amount) { return *seen<TextRenderer>(amount).at(0); }
    TestScreen screen;
};

TEST(CurrencyStylerType, knowsTheLookOfFourCurrencies) {
    const auto icon = Texture::fromBitmap(Bitmap(4, 4));
    assets::AssetUtil::getInstance()->addTexture("messages_currency", icon);
    EXPECT_EQ(CurrencyStylerType::getTextureByCurrencyType(5), icon);
    EXPECT_EQ(CurrencyStylerType::getTextColorByCurrencyType(5), 0x01BCF0U);
    // Returns the message of the error, or an empty string if nothing was thrown, so a lookup that
    // succeeds fails the comparison too.
    const auto complaint = [](auto lookUp, int id) -> std::string {
        try {
            lookUp(id);
        } catch (const Error& error) {
            return error.what();
        }
        return "";
    };
    // These ids pass as currencies but have no texture or colour. The ones in the next loop are
    // refused before that, with another message.
    for (const int id : {2, 7}) {
        EXPECT_EQ(complaint(CurrencyStylerType::getTextureByCurrencyType, id),
                  "Texture cannot be set: " + std::to_string(id));
        EXPECT_EQ(complaint(CurrencyStylerType::getTextColorByCurrencyType, id),
                  "Color cannot be set: " + std::to_string(id));
    }
    for (const int id : {-1, 4, 8}) {
        EXPECT_EQ(complaint(CurrencyStylerType::getTextureByCurrencyType, id),
                  "Currency type is not valid: " + std::to_string(id));
    }
}

TEST_F(Amount, standsBesideItsIconHoweverItIsAligned) {
    struct Case {
        Align align;
        Side side;
        Position position;
        // From the text's width: where icon and text begin.
        std::function<Point(double)> places;
    };
    const auto amount = show(200, 40);
    amount->setIconTexture(Texture::fromBitmap(Bitmap(64, 32)));
    // Top, right, bottom, left. The height left for the icon is 40 - 3 - 5 = 32, and the 64 by 32
    // picture keeps its shape in it as 32 by 16.
    amount->setPadding(3, 4, 5, 6);
    amount->setGap(2);
    // With the icon at the left edge it starts at 6, and the text at 6 + 32 + 2 = 40. CENTER
    // places the text in the 160 from there to the full width, without the right padding. Centred
    // as a pair they share 200 - 34 - w = 166 - w, again without paddings. Aligned right they end
    // at 200 - 4 = 196, so an icon on the right begins at 164 and the text before it ends at 162.
    for (const Case& it : std::vector<Case>{
             {Align::LEFT, Side::LEFT, Position::JUSTIFY, [](double) { return Point{6, 40}; }},
             {Align::LEFT, Side::LEFT, Position::CENTER,
              [](double w) { return Point{6, 40 + (160 - w) / 2}; }},
             {Align::LEFT, Side::RIGHT, Position::JUSTIFY, [](double w) { return Point{8 + w, 6}; }},
             {Align::CENTER, Side::LEFT, Position::JUSTIFY,
              [](double w) { return Point{(166 - w) / 2, (166 - w) / 2 + 34}; }},
             {Align::RIGHT, Side::LEFT, Position::JUSTIFY, [](double w) { return Point{162 - w, 196 - w}; }},
             {Align::RIGHT, Side::RIGHT, Position::JUSTIFY, [](double w) { return Point{164, 162 - w}; }},
             {Align::RIGHT, Side::RIGHT, Position::CENTER,
              [](double w) { return Point{164, (162 - w) / 2}; }}}) {
        amount->setHorizontalAlign(it.align);
        amount->setIconPosition(it.side);
        amount->setLabelRelativePosition(it.position);
        screen.frame();
        const Rectangle icon = amount->getChipBounds(*amount);
        const Point expected = it.places(label(*amount).width());
        EXPECT_NEAR(icon.x, expected.x, 1e-6);
        EXPECT_NEAR(label(*amount).x(), expected.y, 1e-6);
        EXPECT_EQ((Point{icon.width, icon.height}), (Point{32, 16})) << "fitted between the paddings";
        // The icon is centred on the whole height of 40, not between the paddings, whose middle
        // would be 19.
        EXPECT_NEAR(icon.y + icon.height / 2, 20, 1e-6);
    }
    // A set size replaces the fitted one, and the bounds show it without a frame in between.
    amount->setDefaultIconSize(20);
    EXPECT_EQ(amount->getChipBounds(*amount).width, 20);
    // The label's position is still CENTER from the last case. The setter accepts the mix, and
    // validate() is what throws.
    amount->setHorizontalAlign(Align::CENTER);
    EXPECT_THROW(amount->validate(), Error) << "a text can't be centred beside a centred icon";
    // JUSTIFY is refused by the setter itself, without waiting for a layout.
    EXPECT_THROW(amount->setHorizontalAlign(Align::JUSTIFY), ArgumentError);
}

TEST_F(Amount, isWhiteUnlessItsOwnerWantsAnotherColour) {
    const auto amount = show(100, 20);
    screen.frame();
    EXPECT_EQ(label(*amount).fontStyles().color, 0xFFFFFFU);
    // There is no icon texture here, so there are no bounds to give.
    EXPECT_THROW(amount->getChipBounds(*amount), Error);
    amount->setFontStylesColor(0x123456);
    screen.frame();
    EXPECT_EQ(label(*amount).fontStyles().color, 0x123456U);
}

TEST_F(Amount, answersTapsWhileItIsAskedTo) {
    const auto amount = show<IncreaseCurrencyContainer>(100, 20);
    int taps = 0;
    amount->listen(ControlEvent::TRIGGERED, unowned([&] { ++taps; }));
    // Off comes first and last, to show both the state at the start and that switching off works
    // after it has been on.
    for (const bool isOn : {false, true, false}) {
        amount->setEnableTriggered(isOn);
        screen.frame();
        taps = 0;
        screen.tap(*amount);
        screen.tapAt({98, 10}); // the plus
        // One for the tap on the amount and one for the tap near its right edge, so neither may be
        // lost or counted twice.
        EXPECT_EQ(taps, isOn ? 2 : 0);
    }
}

} // namespace
