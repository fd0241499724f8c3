#include "game/lists/TablesFilterPanel.h"

#include "foundation/format/Capitals.h"
#include "kit/ToolTips.h"
#include "table/TableKinds.h"

namespace poker::game {

using table::PokerType;

namespace {

constexpr const char* POKER_TYPES[] = {PokerType::HOLDEM, PokerType::OMAHA};

std::string nameOf(const Any& pokerType) {
    const bool isOmaha = pokerType.text() == PokerType::OMAHA;
    return foundation::Capitals::of(phrase(isOmaha ? "popups.quickGame.parameters.pokerType.omaha"
                                                   : "popups.quickGame.parameters.pokerType.holdem"));
}

Words tip(const std::string& name) {
    return phrase("popups.quickGame.parameters.toolTip." + name);
}

// A tip that shows follows at once.
void changeToolTip(Control& control, Words text) {
    control.setToolTip(std::move(text));
    control.raiseBubbling(ToolTips::REFRESH);
}

} // namespace

PlacesCountButton::PlacesCountButton(std::vector<Item> items) : items_(std::move(items)) {
    setStyleName("zo-style-button-places");
    showItem();
}

void PlacesCountButton::showItem() {
    setLabel(items_[selected_].label);
    changeToolTip(*this, items_[selected_].toolTip);
}

void PlacesCountButton::trigger() {
    const Ref<PlacesCountButton> self(this);
    Button::trigger();
    selected_ = (selected_ + 1) % items_.size();
    showItem();
    raise(ControlEvent::CHANGE);
}

TablesFilterPanel::TablesFilterPanel() {
    setLayout(Row{.gap = DEFAULT_INDENT, .padding = TINY_INDENT});
    setBackgroundSkin(make<Quad>(1, 1, 0x1C1E25));
    const auto tellFilter = [this] { raiseBubbling(FILTER_CHANGE); };

    pokerTypes_ = add(make<PickerList>());
    pokerTypes_->setSize(assets::Size(120, 84), assets::Size(28, 22));
    pokerTypes_->setLabelFunction(nameOf);
    pokerTypes_->setDataProvider(
        make<ListCollection>(std::vector<Any>(std::begin(POKER_TYPES), std::end(POKER_TYPES))));
    pokerTypes_->listen(ControlEvent::CHANGE, this, [this] { raiseBubbling(POKER_TYPE_CHANGE); });

    places_ = add(
        make<PlacesCountButton>(std::vector<PlacesCountButton::Item>{{"5/9", tip("filterByCountPlacesNone")},
                                                                     {"5", tip("filterByCountPlacesFive")},
                                                                     {"9", tip("filterByCountPlacesNine")}}));
    places_->listen(ControlEvent::CHANGE, this, tellFilter);
    video_ = addToggle("zo-style-button-video", "filterByVideoBoards");
    fast_ = addToggle("zo-style-button-fast-table", "filterByFastBoards");
    friends_ = addToggle("zo-style-button-friends-at-table", "filterByFriendsBoards");

    search_ = add(make<TextInput>(), {.percentWidth = 100});
    search_->setStyleName("theme_style_name_search_text_input");
    search_->setMaxChars(15);
    search_->setPrompt(phrase("popups.quickGame.parameters.searchPrompt"));
    search_->listen(ControlEvent::CHANGE, this, tellFilter);
}

Ref<ToggleButton> TablesFilterPanel::addToggle(const char* style, const char* name) {
    auto toggle = add(make<ToggleButton>("", style));
    toggle->setToolTip(tip(std::string(name) + "Off"));
    toggle->listen(ControlEvent::CHANGE, this, [this, name, button = toggle.get()] {
        changeToolTip(*button, tip(std::string(name) + (button->isSelected() ? "On" : "Off")));
        raiseBubbling(FILTER_CHANGE);
    });
    return toggle;
}

void TablesFilterPanel::onAddedToStage() {
    LayoutGroup::onAddedToStage();
    pokerTypes_->invalidate(DATA); // the language may have changed
}

Text TablesFilterPanel::pokerType() const {
    return POKER_TYPES[pokerTypes_->selectedIndex()];
}
void TablesFilterPanel::setPokerType(const Text& pokerType) {
    pokerTypes_->setSelectedIndex(
        pokerTypes_->dataProvider()->indexOf([&](const Any& type) { return type.text() == pokerType; }));
}

void TablesFilterPanel::setVideoButtonVisibility(bool isVisible) {
    video_->setVisible(isVisible);
    video_->setInLayout(isVisible);
}

} // namespace poker::game
