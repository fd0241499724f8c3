/*
 * Turns the samples of a look into pages: a sample becomes a captioned row of controls in their
 * possible states, and these cells fill the pages from left to right and top to bottom.
 * stylePages() builds each cell once to measure it and notes only its place; the page builds it
 * again when it is made. captioned() calls statesOf(), which makes a fresh control for each state,
 * fills it by kind and then changes it. A last page holds a popup, a tool tip and callouts, which
 * are put on a stage.
 */
#include <algorithm>

#include "Pages.h"
#include "assets/AssetUtil.h"
#include "controls/Buttons.h"
#include "controls/DigitalLabel.h"
#include "controls/ExtendedSlider.h"
#include "controls/LoadingBar.h"
#include "controls/PlayerStatus.h"
#include "controls/TimerComponent.h"
#include "display/Touch.h"
#include "kit/ButtonBar.h"
#include "kit/Callout.h"
#include "kit/DataGrid.h"
#include "kit/PickerList.h"
#include "kit/ProgressBar.h"
#include "kit/TextInput.h"
#include "kit/ToggleSwitch.h"
#include "lobby/GameTypeButton.h"
#include "popup/frame/BasePopupView.h"

// Every registered style on a control of its kind, in every state, under its name.
namespace poker::gallery {

namespace {

constexpr double PAGE_WIDTH = 683;
constexpr double PAGE_HEIGHT = 384;
// Also the margin at the page's edges, so cells have 683 - 16 = 667 across.
constexpr double GAP = 8;

Ref<ListCollection> threeTabs() {
    std::vector<Any> tabs;
    for (const char* picture : {"button_icon_profile", "button_icon_gifts", "button_icon_friends"})
        tabs.emplace_back(popup::TabItem{.defaultIconTexture = picture, .buttonLabel = "Игрок"});
    return make<ListCollection>(tabs);
}

Ref<ListCollection> threeItems() {
    return make<ListCollection>(std::vector<Any>{"Fold", "Call 50", "Raise"});
}

template <class C, class Fill>
bool fill(Control& control, Fill with) {
    // Null for a control of another kind, which is then left as it is; the result tells the caller
    // to try the next kind.
    auto* wanted = dynamic_cast<C*>(&control);
    if (wanted) with(*wanted);
    return wanted != nullptr;
}

template <class Range>
void setRange(Range& range) {
    // The limit comes before the value, so that 40 is in range when it is set. It also lies on a
    // step of 5.
    range.setMaximum(100);
    range.setStep(5);
    range.setValue(40);
}

// Something to show.
void fillAny(Control& control) {
    using namespace controls;
    // The chain ends at the first kind that fits, so a derived kind has to stand before its base:
    // PickerListButton is a Button, and behind it would get a label instead of a width. A control
    // that fits none stays as it was made.
    fill<Label>(control, [](Label& label) { label.setText("Flush Флеш İş 12,500"); }) ||
        fill<lobby::GameTypeButton>(control,
                                    [](lobby::GameTypeButton& button) {
                                        const auto& pictures = assets::AssetUtil::getInstance();
                                        auto picture = make<Image>(pictures->getTexture("table_icon_video"));
                                        picture->setWidth(60);
                                        picture->setHeight(60);
                                        button.setPicture(picture);
                                        button.setLabel("ИГРАТЬ СЕЙЧАС");
                                        button.setSize(160, 240);
                                    }) ||
        fill<PickerListButton>(control, [](Button& button) { button.setWidth(120); }) ||
        fill<Button>(control, [](Button& button) { button.setLabel("Call 50"); }) ||
        fill<TextInput>(control, [](TextInput& input) { input.setPrompt("Имя игрока"); }) ||
        fill<ButtonBar>(control,
                        [](ButtonBar& bar) {
                            const bool isSide =
                                std::ranges::count(bar.styleNames(), "theme_style_name_popup_tab_bar") > 0;
                            bar.setDataProvider(isSide ? threeTabs() : threeItems());
                        }) ||
        fill<Slider>(control,
                     [](Slider& slider) {
                         setRange(slider);
                         slider.setWidth(160);
                     }) ||
        fill<ExtendedSlider>(control,
                             [](ExtendedSlider& slider) {
                                 setRange(slider);
                                 slider.setWidth(260);
                             }) ||
        fill<NumericStepper>(control, [](NumericStepper& stepper) { setRange(stepper); }) ||
        fill<ProgressBar>(control, [](ProgressBar& bar) { bar.setValue(0.4); }) ||
        fill<PickerList>(control,
                         [](PickerList& picker) {
                             picker.setDataProvider(threeItems());
                             picker.setSelectedIndex(1);
                             picker.setWidth(130);
                         }) ||
        fill<ToggleSwitch>(control, [](ToggleSwitch& toggle) { toggle.setLabels("On", "Off"); }) ||
        fill<LoadingBar>(control, [](LoadingBar& bar) { bar.show(); }) ||
        fill<PlayerStatus>(control,
                           [](PlayerStatus& status) {
                               status.setText("VIP");
                               status.setColor(0xF6C737);
                               status.setWidth(90);
                           }) ||
        fill<DigitalLabel>(control,
                           [](DigitalLabel& label) {
                               label.setText("1250");
                               label.setWidth(90);
                           }) ||
        fill<TimerComponent>(control, [](TimerComponent& timer) {
            timer.setSize(140, 28);
            timer.setEndDateTime(4.56e7);
        });
}

void touch(Control& control, TouchPhase phase) {
    // Raises the event straight on the control, so no pointer has to be over it.
    control.raise(TouchEvent::TOUCH, 0, phase, Point(), Point(), 1);
}

// The same control up, hovered, pressed, disabled and selected, as far as its kind knows the state.
Ref<LayoutGroup> statesOf(const theme::Look::Sample& sample) {
    auto states = make<LayoutGroup>();
    auto row = make<HorizontalLayout>();
    row->setGap(4);
    states->setLayout(row);
    // Each state gets its own control, as a press or a selection would otherwise carry over to the
    // next one. Style and content come before the change, so the change has the last word.
    const auto add = [&](auto change) {
        const Ref<Control> control = sample.make();
        if (!sample.name.empty()) control->setStyleName(sample.name);
        fillAny(*control);
        change(*control);
        states->addChild(control);
        control->validate();
    };
    add([](Control&) {});
    // Never shown: it only tells which states this kind has.
    const Ref<Control> example = sample.make();
    if (example.as<Button>()) {
        add([](Control& control) { touch(control, TouchPhase::HOVER); });
        add([](Control& control) { touch(control, TouchPhase::BEGAN); });
    }
    if (example.as<Button>() || example.as<Label>() || example.as<TextInput>())
        add([](Control& control) { control.setEnabled(false); });
    if (example.as<ToggleButton>()) {
        add([](Control& control) { static_cast<ToggleButton&>(control).setSelected(true); });
        // Selected and disabled at once is a state of its own, so it gets a separate control.
        add([](Control& control) {
            static_cast<ToggleButton&>(control).setSelected(true);
            control.setEnabled(false);
        });
    }
    if (example.as<TextInput>())
        add([](Control& control) { static_cast<TextInput&>(control).setText("Игрок Çağ"); });
    if (example.as<ToggleSwitch>())
        add([](Control& control) { static_cast<ToggleSwitch&>(control).setSelected(true); });
    states->validate();
    return states;
}

Ref<DisplayObject> captioned(const theme::Look::Sample& sample) {
    auto cell = make<LayoutGroup>();
    auto column = make<VerticalLayout>();
    column->setGap(2);
    cell->setLayout(column);
    auto caption = make<Label>(sample.kind + " " + sample.name);
    caption->setFontStyles({.font = theme::CONDENSED, .size = 8, .color = 0xF7EFDC});
    cell->addChild(caption);
    cell->addChild(statesOf(sample));
    cell->validate();
    // Only cells that are too wide shrink, caption included: one of 1000 is scaled by 667 / 1000 =
    // 0.667. The width is read after validate(), when the layout is done.
    if (cell->width() > PAGE_WIDTH - 2 * GAP) cell->setScale((PAGE_WIDTH - 2 * GAP) / cell->width());
    return cell;
}

// Their looks show only around other things.
bool needsContent(const theme::Look::Sample& sample) {
    constexpr std::string_view KINDS[] = {
        "ListControl",   "ScrollContainer", "Drawers",
        "Callout",       "DataGridCell",    "ExtendedLayoutGroupListItemRenderer",
        "BasePopupView", "HeaderPanel",     "HeaderLine"};
    return std::ranges::find(KINDS, sample.kind) != std::end(KINDS);
}

// A style keeps its place, whichever room registers it.
std::vector<const theme::Look::Sample*> byName(const theme::Look& look) {
    // Pointers, not copies: the pages keep them too, so the look's samples have to stay in place
    // as long as a page may still be made.
    std::vector<const theme::Look::Sample*> sorted;
    for (const theme::Look::Sample& sample : look.samples())
        sorted.push_back(&sample);
    // Ordered by kind first and then by name; tie() compares by reference, without copies.
    std::ranges::sort(sorted, {}, [](const auto* sample) { return std::tie(sample->kind, sample->name); });
    return sorted;
}

Ref<DisplayObject> overlays(GpuStage& stage) {
    auto all = make<DisplayContainer>();
    auto popup = make<popup::BasePopupView>();
    popup->setSize(320, 220);
    popup->setTitle("Выход из-за стола");
    popup->setHeaderLineText("Are you sure?");
    popup->setButtonHelpAvailable(true);
    popup->moveTo(20, 20);
    all->addChild(popup);

    constexpr IconPosition SIDES[] = {IconPosition::TOP, IconPosition::RIGHT, IconPosition::BOTTOM,
                                      IconPosition::LEFT};
    std::vector<Ref<Button>> origins;
    for (int i = 0; i < 4; ++i) {
        auto origin = make<Button>();
        origin->setLabel("Chips");
        origin->moveTo(i % 2 ? 430 : 560, 60 + 70 * i);
        all->addChild(origin);
        origins.push_back(origin);
    }
    auto toolTip = make<Label>("Small blind / big blind");
    toolTip->setStyleName("style_label_tool_tip");
    toolTip->moveTo(20, 280);
    all->addChild(toolTip);
    // The page adds itself to the stage and is laid out at once, since a callout is placed by the
    // position and size of its origin.
    stage.addChild(all);
    ValidationQueue::get().validateAll();
    for (std::size_t i = 0; i < origins.size(); ++i)
        Callout::show(make<Label>("Nice hand!"), *origins[i], {SIDES[i]}, false, "style_name_callout");
    return all;
}

} // namespace

std::vector<Page> stylePages(const theme::Look& look) {
    // As many on a page as fit.
    std::vector<Page> all;
    std::vector<std::pair<Point, const theme::Look::Sample*>> page;
    double x = GAP, y = GAP, rowHeight = 0;
    const auto endPage = [&] {
        // page is captured as a copy, because it is cleared right below for the next cells. The
        // numbers start at 1, since the new page isn't in all yet.
        all.push_back({"styles-" + std::to_string(all.size() + 1), [page](GpuStage&) {
                           auto root = make<DisplayContainer>();
                           for (const auto& [place, sample] : page) {
                               const auto cell = captioned(*sample);
                               cell->moveTo(place.x, place.y);
                               root->addChild(cell);
                           }
                           return root;
                       }});
        page.clear();
        x = y = GAP;
        rowHeight = 0;
    };
    for (const theme::Look::Sample* sample : byName(look)) {
        if (needsContent(*sample)) continue;
        const auto cell = captioned(*sample);
        const Rectangle size = cell->bounds();
        // With cells 300 wide, the first starts at 8 and the second runs from 324 to 624; the
        // third would run from 640 to 940, past the limit of 675, so it opens a new row. The first
        // cell of a row never wraps, whatever its width.
        if (x > GAP && x + size.width > PAGE_WIDTH - GAP) {
            x = GAP;
            y += rowHeight + GAP;
            rowHeight = 0;
        }
        // A cell in the first row stays however high it is, since a new page couldn't give it more
        // height. In a later row, one that passes 376 moves to the corner of the next page, at (8,
        // 8).
        if (y > GAP && y + size.height > PAGE_HEIGHT - GAP) endPage();
        page.push_back({{x, y}, sample});
        x += size.width + 2 * GAP;
        // The highest cell of the row sets where the next row starts.
        rowHeight = std::max(rowHeight, size.height);
    }
    // The last cells have no successor to end their page. Without samples this still adds one
    // empty page.
    endPage();
    all.push_back({"overlays", overlays});
    return all;
}

} // namespace poker::gallery
