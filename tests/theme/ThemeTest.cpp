/*
 * Dresses real controls with the program's own themes and looks at the result after a frame:
 * sizes, icons, fonts, focus and the place of a slider's thumb. Styles are registered by kind of
 * control and name, and a control gets its look when a frame is run. Sizes such as GRID_SIZE are
 * shared by the web and the mobile theme, so the theme that was initialized last decides them. One
 * test also reads the sources to see that the style names written there are registered.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <set>
#include <sstream>

#include "application/Features.h"
#include "assets/AssetUtil.h"
#include "controls/ExtendedSlider.h"
#include "display/text/Fonts.h"
#include "foundation/locale/LocaleUtil.h"
#include "kit/ButtonBar.h"
#include "kit/Callout.h"
#include "kit/Label.h"
#include "kit/TextInput.h"
#include "kit/ToggleButton.h"
#include "popup/frame/TabItem.h"
#include "runtime/Files.h"
#include "runtime/ProgramFiles.h"
#include "support/Platform.h"
#include "support/ProgramLooks.h"
#include "support/ProjectFile.h"
#include "support/TestScreen.h"
#include "theme/Look.h"
#include "theme/PokerTheme.h"

using namespace poker;
using namespace poker::assets;
using namespace poker::theme;

namespace {

// The program's own pictures and faces.
struct Theme : testing::Test {
    // The frame is what applies the style and lays the control out, so sizes and icons can be read
    // as soon as this returns. The control stays on the stage.
    template <class C>
    Ref<C> show(const std::string& styleName) {
        auto control = make<C>();
        control->setStyleName(styleName);
        screen.stage->addChild(control);
        screen.frame();
        return control;
    }
    // The order matters: the looks are built from the context, and the theme is a reference into
    // the looks.
    TestScreen screen;
    Context context;
    ProgramLooks looks{*application::wireFeatures(context)};
    PokerMobileTheme& theme = looks.theme;
};

TEST_F(Theme, everyStyleFindsItsPicturesAndIsRegisteredOnce) {
    PokerWebTheme web;
    web.initialize();
    Context context;
    web.initializeControls(*AssetUtil::getInstance(), *application::wireFeatures(context));
    for (const PokerTheme* dressed : {static_cast<PokerTheme*>(&web), static_cast<PokerTheme*>(&theme)}) {
        // A pair that is already in the set makes emplace return false, which shows a style
        // registered twice for one kind of control.
        std::set<std::pair<std::string, std::string>> seen;
        for (const Look::Sample& sample : dressed->look().samples()) {
            SCOPED_TRACE(sample.kind + " " + sample.name);
            EXPECT_TRUE(seen.emplace(sample.kind, sample.name).second);
            if (sample.kind == "Callout") continue; // it needs a content
            const Ref<Control> control = sample.make();
            // A sample without a name is the default look of its kind.
            if (!sample.name.empty()) control->setStyleName(sample.name);
            screen.stage->addChild(control);
            EXPECT_NO_THROW(screen.frame());
            control->removeFromParent();
        }
        // Without this bound, an empty list of samples would pass the loop unnoticed.
        EXPECT_GT(seen.size(), 150);
        // The web theme has changed the shared sizes, so the mobile ones are put back before the
        // mobile samples are laid out in the second round.
        theme.initialize();
    }
    // Callouts were skipped above, so one is shown here with a label as its content and a button
    // as its origin.
    Callout::show(make<Label>("Nice hand!"), *show<Button>(""), {IconPosition::TOP}, false,
                  "style_name_callout");
    EXPECT_NO_THROW(screen.frame());
}

TEST_F(Theme, aNamedStyleReplacesTheDefaultAndAnUnknownNameGetsIt) {
    EXPECT_EQ(show<Button>("")->height(), LARGE_CONTROL_SIZE);
    EXPECT_EQ(show<Button>("theme_style_name_button_game_action_bank")->height(), LARGE_CONTROL_SIZE);
    EXPECT_EQ(show<Button>("theme_style_name_button_rate_us_gray")->height(), CONTROL_SIZE);
    EXPECT_GE(show<Button>("theme_style_name_button_action_red")->width(), 2 * GRID_SIZE);
    // An auto-action is flat, the action itself is large.
    EXPECT_EQ(show<Button>("theme_style_name_button_game_action_fold")->height(), GRID_SIZE);
    // The same name gives a Button and a ToggleButton different looks, because the kind of control
    // is part of the key.
    EXPECT_LT(show<ToggleButton>("theme_style_name_button_game_action_fold")->height(), GRID_SIZE);
}

TEST_F(Theme, aTabShowsItsPictureAndItsPhraseBeforeItsLabel) {
    const auto bar = make<TabBar>();
    bar->setStyleName("theme_style_name_popup_tab_bar");
    const auto tabs = make<ListCollection>(
        std::vector<Any>{popup::TabItem{.defaultIconTexture = "button_icon_gifts"},
                         popup::TabItem{.buttonLabelTag = "test.gifts", .buttonLabel = "?"}});
    // The phrase must be there before the tabs are built. It wins over the written label, which
    // would show a question mark.
    foundation::LocaleUtil::getInstance()->setStringByTag("test.gifts", "Подарки");
    bar->setDataProvider(tabs);
    screen.stage->addChild(bar);
    screen.frame();
    EXPECT_FALSE(bar->buttonAt(0)->labelRenderer());
    EXPECT_EQ(bar->buttonAt(1)->label(), "Подарки");
    // The image is kept to prove that an update changes its texture and doesn't put a new image in
    // its place.
    const auto icon = bar->buttonAt(0)->icon().as<Image>();
    tabs->update(0, popup::TabItem{.defaultIconTexture = "help"});
    screen.frame();
    EXPECT_EQ(bar->buttonAt(0)->icon(), icon);
    EXPECT_EQ(icon->texture(), AssetUtil::getInstance()->getTexture("help"));
    EXPECT_EQ(icon->width(), bar->buttonAt(0)->width() / 2);
}

TEST_F(Theme, nothingStaysOfAStyleThatIsTakenOff) {
    const auto button = show<Button>("theme_style_name_button_action_red");
    const double red = button->width();
    button->setStyleName("");
    screen.frame();
    // Going back to the default must give the width of a button that never had another style.
    EXPECT_EQ(button->width(), show<Button>("")->width());
    EXPECT_LT(button->width(), red);
    // A value set by the view and not by a style has to outlast the change of styles.
    button->setMinWidth(90); // the view's own
    button->setStyleName("theme_style_name_button_rate_us_gray");
    screen.frame();
    EXPECT_EQ(button->minWidth(), 90);
}

// It would be dressed by default without a word.
TEST_F(Theme, everyStyleThatTheCodeNamesIsThere) {
    std::set<std::string> known{"theme_style_name_button_google_play", // the preloader's
                                "theme_style_name_button_apple_app_store",
                                "extended_slider_default_slider_style_name"}; // like every slider
    for (const Look::Sample& sample : theme.look().samples())
        known.insert(sample.name);
    std::size_t found = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(projectFile("src"))) {
        if (!file.is_regular_file()) continue;
        std::istringstream text(*readFile(file.path()));
        // Splitting at each quote yields the string literals and also the code between them. From
        // setStyleName("a_style_name") come setStyleName(, a_style_name and ), and the brackets
        // rule out the code.
        for (std::string style; std::getline(text, style, '"');) {
            // The parameter is unsigned because isalnum is undefined for negative values, which
            // the bytes of non-ASCII letters can be.
            const bool isName = std::all_of(style.begin(), style.end(), [](unsigned char c) {
                return std::isalnum(c) || c == '_' || c == '-';
            });
            if (!isName ||
                (style.find("style_name") == style.npos && style.find("style_label") == style.npos))
                continue;
            ++found;
            // Some are put together at run time.
            const auto next = known.lower_bound(style);
            // In a sorted set, the names that begin with a prefix follow right after its own
            // place, so looking at the first of them is enough. A piece such as
            // "theme_style_name_button_" passes this way.
            const bool goesOn = style.ends_with('_') && next != known.end() && next->starts_with(style);
            EXPECT_TRUE(goesOn || known.contains(style)) << file.path() << ": " << style;
        }
    }
    // Guards against a scan that finds no sources and so has nothing to complain of.
    EXPECT_GT(found, 100);
}

TEST_F(Theme, inABrowserThingsAreSmallerAndTheActionsAreFlat) {
    PokerWebTheme web;
    // From here the shared sizes are those of the browser, and GRID_SIZE becomes 30. The controls
    // shown below are dressed by this theme and no longer by the fixture's.
    web.initialize();
    Context context;
    web.initializeControls(*AssetUtil::getInstance(), *application::wireFeatures(context));
    EXPECT_EQ(GRID_SIZE, 30);
    EXPECT_EQ(show<Button>("")->height(), 22);
    const auto fold = show<Button>("theme_style_name_button_game_action_fold");
    EXPECT_EQ(fold->width(), 90);
    EXPECT_LT(fold->height(), 2 * GRID_SIZE);
    EXPECT_TRUE(fold->icon());
}

TEST_F(Theme, drawnLettersKnowAllLanguagesAndOthersComeFromTheDevice) {
    const auto shape = [](const char* text, double size) {
        return Fonts::get().shape(text, SHADOWED_LETTERS, size, true);
    };
    const std::vector<Glyph> known = shape("AßñğİşЖёЇ€", 16);
    // One glyph is expected for each of the ten letters. The test stops here on a failure because
    // known[0] is read below.
    ASSERT_EQ(known.size(), 10u);
    for (const Glyph& glyph : known) {
        EXPECT_EQ(glyph.face, known[0].face);
        EXPECT_TRUE(Fonts::get().picture(glyph.face, glyph.index, 20, 0).texture);
    }
    // The place of the second letter grows exactly with the size, so it isn't rounded to whole
    // pixels.
    EXPECT_DOUBLE_EQ(shape("AA", 32)[1].x, 2 * shape("AA", 16)[1].x);
    // The star isn't among the drawn letters, so its glyph has to come from another face.
    EXPECT_NE(shape("A★", 16)[1].face, known[0].face);
}

TEST_F(Theme, aReservedSeatLosesItsArrowUntilItIsFree) {
    const auto seat = show<Button>("theme_style_name_button_table_sit");
    EXPECT_TRUE(seat->icon());
    // This adds a second style to the first one, while setStyleName below replaces them both and
    // so brings the arrow back.
    seat->addStyleName("theme_style_name_button_table_sit_reserved");
    screen.frame();
    EXPECT_FALSE(seat->icon());
    seat->setStyleName("theme_style_name_button_table_sit");
    screen.frame();
    EXPECT_TRUE(seat->icon());
}

TEST_F(Theme, aChosenOptionThatIsDisabledReadsSo) {
    // A braced list needs one type for all its elements, so the Check is first turned into a
    // reference to its base.
    for (const Ref<ToggleButton>& option : {Ref<ToggleButton>(show<Check>("")), show<ToggleButton>("")})
        EXPECT_EQ(option->fontStyles(ButtonState::DISABLED_SELECTED).color, LIGHT_GRAY);
}

TEST_F(Theme, theEnterKeyClosesThePhonesKeyboard) {
    for (const auto& [runtime, closes] :
         {std::pair{Platform::ANDROID, true}, {Platform::IOS, true}, {Platform::WINDOWS, false}}) {
        const Platform platform(runtime);
        for (const char* style : {"", "theme_style_name_search_text_input"}) {
            const auto input = show<TextInput>(style);
            // Without the focus the key would not reach the input, and the check for a closed
            // keyboard would pass for nothing.
            input->setFocus();
            screen.press(Key::ENTER);
            EXPECT_EQ(input->hasFocus(), !closes) << runtime.os << " " << style;
        }
    }
}

TEST_F(Theme, theThumbReachesBothEndsOfASlider) {
    for (const bool isVertical : {false, true}) {
        const auto slider = make<Slider>();
        slider->setVertical(isVertical);
        isVertical ? slider->setHeight(WIDE_CONTROL_SIZE) : slider->setWidth(WIDE_CONTROL_SIZE);
        slider->setMaximum(10);
        screen.stage->addChild(slider);
        for (const double value : {0.0, 10.0}) {
            slider->setValue(value);
            screen.frame();
            // The thumb is the last child and is therefore drawn above the track.
            const DisplayObject& thumb = *slider->childAt(slider->numChildren() - 1);
            // A vertical slider counts from its bottom, so the distance is taken from the lower
            // end. At the value 10 the middle of the thumb lies exactly on the end of the track,
            // and half of the thumb reaches beyond it.
            const double middle = isVertical ? WIDE_CONTROL_SIZE - thumb.y() - thumb.height() / 2
                                             : thumb.x() + thumb.width() / 2;
            EXPECT_NEAR(middle, value / 10 * WIDE_CONTROL_SIZE, 0.01);
        }
    }
}

} // namespace
