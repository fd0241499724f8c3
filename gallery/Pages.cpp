/*
 * Holds the gallery's own pages for the basic controls and effects, and gathers the pages of all
 * the other files into one list. Files add themselves by passing a function to addPages during
 * startup; pages() calls those functions later, after the pages it names itself. It then turns
 * each entry marked EACH_LANGUAGE into one page per language. Page::open sets the language first
 * and builds the page second, because the builders read their phrases while they run.
 */
#include "Pages.h"

#include "GalleryTheme.h"
#include "Program.h"

#include "GalleryTheme.h"
#include "controls/View.h"
#include "display/Animator.h"
#include "display/Glow.h"
#include "display/Image.h"
#include "display/Mask.h"
#include "kit/ButtonBar.h"
#include "kit/Callout.h"
#include "kit/CrossLineLabel.h"
#include "kit/DataGrid.h"
#include "kit/Label.h"
#include "kit/NumericStepper.h"
#include "kit/PickerList.h"
#include "kit/ProgressBar.h"
#include "kit/ScrollContainer.h"
#include "kit/Slider.h"
#include "kit/TextInput.h"
#include "kit/ToggleSwitch.h"

namespace poker::gallery {

namespace {

// T is the layout class, so row() and column() differ only in that and in the gap. Children are
// added in the order they are listed.
template <class T>
Ref<LayoutGroup> group(double gap, std::initializer_list<Ref<DisplayObject>> children) {
    auto group = make<LayoutGroup>();
    auto layout = make<T>();
    layout->setGap(gap);
    layout->setVerticalAlign(VerticalAlign::MIDDLE);
    group->setLayout(layout);
    for (const Ref<DisplayObject>& child : children)
        group->addChild(child);
    return group;
}
Ref<LayoutGroup> row(std::initializer_list<Ref<DisplayObject>> children) {
    return group<HorizontalLayout>(10, children);
}
// Meant as the outermost group of a page: it moves itself 16 away from the corner. Rows put inside
// it are not moved.
Ref<LayoutGroup> column(std::initializer_list<Ref<DisplayObject>> children) {
    auto made = group<VerticalLayout>(12, children);
    made->moveTo(16, 16);
    return made;
}

template <class T = Button>
Ref<T> button(const std::string& label, bool isEnabled = true, bool isSelected = false) {
    auto made = make<T>();
    made->setLabel(label);
    made->setEnabled(isEnabled);
    // For a type that isn't a ToggleButton this call is not compiled at all, so a plain Button
    // needs no setSelected and isSelected has no effect on it.
    if constexpr (std::is_base_of_v<ToggleButton, T>) made->setSelected(isSelected);
    return made;
}

// Each call makes a new icon, since one display object can't sit in four buttons at once.
Ref<Button> withIcon(IconPosition position) {
    auto made = button("Icon");
    auto icon = make<Image>(disc(6, 3));
    icon->setColor(0xCC3344);
    made->setIcon(icon);
    made->setIconPosition(position);
    return made;
}

Ref<DisplayObject> buttons(GpuStage&) {
    // A caption much longer than its 160 of width, with no word wrap asked for; the next button
    // wraps its words within 110 for comparison.
    auto wide = button("Раскрыть карты и показать комбинацию всем игрокам");
    wide->setWidth(160);
    auto wrapped = button("Words wrap inside the button");
    wrapped->setWidth(110);
    wrapped->setWordWrap(true);
    return column({
        row({button("Fold"), button("Check"), button("Raise 12,500"), button("Disabled", false)}),
        row({button<ToggleButton>("Off"), button<ToggleButton>("On", true, true),
             button<ToggleButton>("Fixed", false, true)}),
        row({withIcon(IconPosition::LEFT), withIcon(IconPosition::RIGHT), withIcon(IconPosition::TOP),
             withIcon(IconPosition::BOTTOM)}),
        row({wide, wrapped}),
        row({button<Check>("Sound"), button<Check>("Music", true, true), button<Check>("Vibration", false)}),
        row({button<Radio>("Hold'em", true, true), button<Radio>("Omaha"), button<Radio>("Any", false)}),
    });
}

// Puts the controls that hold a value at telling positions: sliders part of the way, the stepper
// at its limit, a switch on and another off.
Ref<DisplayObject> ranges(GpuStage&) {
    auto slider = make<Slider>();
    slider->setMaximum(100);
    slider->setStep(5);
    slider->setValue(35);
    slider->setWidth(240);
    auto vertical = make<Slider>();
    vertical->setVertical(true);
    vertical->setSplitTrack(false);
    vertical->setMaximum(10);
    vertical->setValue(7);
    vertical->setHeight(100);
    auto stepper = make<NumericStepper>();
    stepper->setMaximum(500);
    stepper->setStep(50);
    // Equal to the maximum, so the stepper is seen where it can't go higher.
    stepper->setValue(500);
    auto progress = make<ProgressBar>();
    progress->setValue(0.6);
    auto on = make<ToggleSwitch>();
    on->setLabels("ON", "OFF");
    on->setSelected(true);
    auto off = make<ToggleSwitch>();
    off->setLabels("ON", "OFF");
    auto input = make<TextInput>();
    // Cyrillic and Turkish letters in one field show whether the font has both.
    input->setText("Игрок ÇĞİ");
    auto prompt = make<TextInput>();
    prompt->setPrompt("Search a table");
    auto picker = make<PickerList>();
    picker->setDataProvider(make<ListCollection>(std::vector<Any>{"Русский", "English", "Deutsch", "Türk"}));
    picker->setSelectedIndex(2);
    return column({row({slider, vertical}), row({stepper, progress}), row({on, off}), row({input, prompt}),
                   row({picker})});
}

// initialize() builds the parts that are the same for all rows, and commitData() changes only the
// text, so new data needs no new children. The label is a member with an initializer and thus
// exists before either of them runs.
class PlayerRow final : public Styled<PlayerRow, ListItemRenderer> {
    void initialize() override {
        auto layout = make<HorizontalLayout>();
        layout->setGap(8);
        layout->setPadding(4);
        layout->setVerticalAlign(VerticalAlign::MIDDLE);
        setLayout(layout);
        setBackgroundSkin(make<Quad>(1, 1, 0x22384C));
        auto face = make<Image>(disc(10, 3));
        face->setColor(0x81D4FA);
        addChild(face);
        addChild(label_);
    }
    void commitData() override { label_->setText(data().text()); }
    Ref<Label> label_ = make<Label>();
};

// One class serves both columns of the grid, and the column index decides what the number becomes.
class TextCell final : public Styled<TextCell, DataGridCell> {
    void initialize() override { addChild(label_); }
    void commitData() override {
        // The second column is computed so that it doesn't simply rise with the first: 24 gives
        // 888, while 25 gives 925 % 900, which is 25.
        label_->setText(column() == 0 ? "Table " + data().text()
                                      : std::to_string(static_cast<int>(data().number()) * 37 % 900));
    }
    Ref<Label> label_ = make<Label>();
};

Ref<DisplayObject> lists(GpuStage&) {
    std::vector<Any> names;
    // Ten thousand entries test the lists with far more rows than fit into a height of 300. Both
    // lists show the same names, each through a collection of its own.
    for (int i = 1; i <= 10000; ++i)
        names.emplace_back("Player " + std::to_string(i));
    auto list = make<ListControl>();
    list->setRowFactory([] { return make<PlayerRow>(); });
    list->setArrangement({.gap = 2});
    list->setDataProvider(make<ListCollection>(names));
    list->setSize(180, 300);
    auto tiles = make<ListControl>();
    tiles->setRowFactory([] { return make<PlayerRow>(); });
    tiles->setArrangement({.columns = 2, .gap = 4});
    tiles->setDataProvider(make<ListCollection>(names));
    tiles->setSize(220, 300);

    auto grid = make<DataGrid>();
    std::vector<Any> numbers;
    for (int i = 1; i <= 50; ++i)
        numbers.emplace_back(i);
    const auto cell = [] { return make<TextCell>(); };
    // Compares the numbers behind the cells, not their texts; as text, "Table 10" would come
    // before "Table 2".
    const auto byNumber = [](const Any& a, const Any& b) { return a.number() < b.number(); };
    // Only the first column gets a comparison, and it is the one that sortBy(0, true) below sorts
    // by.
    grid->setColumns({{.title = "Name", .cellFactory = cell, .weight = 2, .isBefore = byNumber},
                      {.title = "Blind", .cellFactory = cell}});
    grid->setDataProvider(make<ListCollection>(numbers));
    grid->sortBy(0, true);
    grid->setSize(200, 300);
    return column({row({list, tiles, grid})});
}

Ref<DisplayObject> bars(GpuStage&) {
    auto tabs = make<TabBar>();
    tabs->setDataProvider(
        make<ListCollection>(std::vector<Any>{"Statistics", "Friends", "Gifts", "Achievements"}));
    tabs->setSelectedIndex(1);
    tabs->setGap(4);
    tabs->setWidth(420);
    // As they stand at the table: chosen ahead, and in turn.
    const auto actions = [](bool isAhead) {
        // Both groups get the same three labels and styles; isAhead only decides whether the
        // buttons are toggles that stay pressed.
        std::vector<Any> items;
        for (const auto& [name, label] :
             {std::pair{"fold", "Пас"}, {"call", "Колл 12,500"}, {"raise", "Повысить до 1,250,000"}}) {
            items.emplace_back(
                ButtonItem{.label = label,
                           .styleName = std::string("theme_style_name_button_game_action_") + name,
                           .isToggle = isAhead});
        }
        auto group = make<ButtonGroup>();
        group->setStyleName("theme_style_name_game_action_button_group");
        group->setDataProvider(make<ListCollection>(items));
        group->setWidth(314);
        return group;
    };
    auto long_ = make<Label>("A scroll container shows a part of what it holds. ");
    std::string text;
    // Forty repeats make the text much taller than the 100 of the container, so there is something
    // to scroll.
    for (int i = 0; i < 40; ++i)
        text += "Фишки летят в банк, карты раздаются по кругу. ";
    long_->setText(text);
    long_->setWordWrap(true);
    auto container = make<ScrollContainer>();
    auto layout = make<VerticalLayout>();
    // Stretches the label to the width of the container, which gives its word wrap a line length
    // to work with.
    layout->setHorizontalAlign(HorizontalAlign::JUSTIFY);
    container->group().setLayout(layout);
    container->group().addChild(long_);
    container->setSize(420, 100);
    return column({tabs, actions(true), actions(false), container});
}

// Tries masks, tinted and turned images, tweens and filters together. It also recolours the stage,
// which is not part of the returned tree.
Ref<DisplayObject> pictures(GpuStage& stage) {
    auto all = make<DisplayContainer>();
    const auto box = roundedBox(9, 3);
    for (int i = 0; i < 5; ++i) {
        auto avatar = make<DisplayContainer>();
        avatar->addChild(make<Quad>(60, 60, 0x4CAF50));
        avatar->moveTo(20 + 80 * i, 20);
        // The first avatar is cut by a whole disc. The other four use a sweep with thresholds of
        // 0.2, 0.4, 0.6 and 0.8, so they show it at growing stages.
        auto ring = make<Mask>(Rectangle{0, 0, 60, 60}, i == 0 ? disc(30, 3) : sweep(30, 3));
        if (i > 0) ring->setThreshold(i * 0.2);
        avatar->setMask(ring);
        all->addChild(avatar);
    }
    for (int i = 0; i < 8; ++i) {
        auto card = make<Image>(box);
        card->setWidth(44);
        card->setHeight(62);
        card->centerPivot();
        card->moveTo(60 + 60 * i, 160);
        // The turn runs from -0.48 for the first card to 0.36 for the last, and the fifth, with i
        // = 4, stands upright. The pivot was centred before, so each card turns about its middle.
        card->setRotation((i - 4) * 0.12);
        card->setColor(i % 2 ? 0xFFFFFF : 0xF6C737);
        all->addChild(card);
        // All the cards move from y 160 to 300, each starting 0.1 after its neighbour, and odd and
        // even ones ease differently.
        Animator::current()
            .tween(*card, 1.2)
            .to(property::Y, 300)
            .delay(i * 0.1)
            .ease(i % 2 ? ease::backOut : ease::cubicOut)
            .repeat(-1, true);
    }
    auto glow = make<Glow>(0xFFD54F, 12);
    glow->addChild(make<Label>("All in!"));
    glow->moveTo(450, 30);
    glow->setScale(2);
    all->addChild(glow);
    auto blur = make<Blur>(2.5);
    blur->addChild(make<Image>(box));
    blur->moveTo(580, 30);
    blur->setScale(2);
    all->addChild(blur);
    auto price = make<CrossLineLabel>();
    price->setText("9.99");
    price->moveTo(450, 80);
    all->addChild(price);
    stage.setColor(0x145A32);
    return all;
}

// The list is a static inside a function because addPages is called while other files initialize
// their constants, in no fixed order between files. It is created by whichever call comes first,
// so it exists even if this file's own globals are not ready yet.
std::vector<std::vector<Page> (*)()>& addedPages() {
    static std::vector<std::vector<Page> (*)()> added;
    return added;
}

} // namespace

// Gives a popup the group and the centred place it needs to stand as a page of its own.
Ref<DisplayObject> inTheMiddle(const Ref<Control>& window) {
    auto all = make<PageGroup>();
    all->add(window, CENTERED);
    return all;
}

// The order matters: texts are fetched during build, so a language set afterwards would come too
// late for them.
Ref<DisplayObject> Page::open(GpuStage& stage) const {
    speak(language);
    return build(stage);
}

// Only stores the pointer. Calling make here would build page lists before the globals of other
// files are sure to exist. The result is constantly true, which lets a file call this from the
// initializer of a constant.
bool addPages(std::vector<Page> (*make)()) {
    addedPages().push_back(make);
    return true;
}

// Builds the list anew on each call. look is passed on to stylePages and used nowhere else. Names
// are not compared, so two pages with the same name would both stay in the list.
std::vector<Page> pages(const theme::Look& look) {
    std::vector<Page> all{{"buttons", buttons},   {"ranges", ranges}, {"lists", lists}, {"bars", bars},
                          {"pictures", pictures}, movementsPage(),    sharedPage(),     rowPage()};
    // The elements of a braced list are const, so these pages are copied. Those from addPages
    // below come in fresh vectors and can be moved.
    for (auto& more : {tablePages(), stylePages(look), tabPages(), profilePages(), languagePages()})
        all.insert(all.end(), more.begin(), more.end());
    // Follows the order of registration, which is fixed within a file but not between files, so no
    // page should rely on its position here.
    for (const auto make : addedPages()) {
        for (Page& page : make())
            all.push_back(std::move(page));
    }
    std::vector<Page> translated;
    for (const Page& page : all) {
        // A page with a language of its own passes through unchanged: "market-chips" stays one
        // page, in "de".
        if (page.language != EACH_LANGUAGE) {
            translated.push_back(page);
            continue;
        }
        // The copies share name stem and builder and differ in language, so "lobby" becomes
        // "lobby-" plus each entry of LANGUAGES, side by side. No page in the result still carries
        // EACH_LANGUAGE, so open() always has a real language to speak.
        for (const std::string language : LANGUAGES)
            translated.push_back({page.name + "-" + language, page.build, language});
    }
    return translated;
}

} // namespace poker::gallery
