#pragma once

#include "controls/View.h"
#include "kit/PickerList.h"
#include "kit/TextInput.h"

namespace poker::game {

// Each press takes the next of its choices. Raises "change".
class PlacesCountButton final : public Styled<PlacesCountButton, Button> {
public:
    struct Item {
        std::string label;
        Words toolTip;
    };
    explicit PlacesCountButton(std::vector<Item> items);
    std::size_t selectedIndex() const noexcept { return selected_; }

protected:
    void trigger() override;

private:
    void showItem();

    std::vector<Item> items_;
    std::size_t selected_ = 0;
};

// What the player looks for in a list of tables. Both events bubble.
class TablesFilterPanel final : public Styled<TablesFilterPanel, LayoutGroup> {
public:
    static constexpr EventName<ControlEvent> POKER_TYPE_CHANGE{"tables_poker_type_change"};
    static constexpr EventName<ControlEvent> FILTER_CHANGE{"tables_filter_change"};

    TablesFilterPanel();

    Text pokerType() const;
    void setPokerType(const Text& pokerType);
    bool isFiveSelected() const { return places_->selectedIndex() == 1; }
    bool isNineSelected() const { return places_->selectedIndex() == 2; }
    bool isVideoSelected() const { return video_->isSelected(); }
    bool isFastSelected() const { return fast_->isSelected(); }
    bool isFriendsAtTableSelected() const { return friends_->isSelected(); }
    // Where all tables have cameras there is nothing to choose.
    void setVideoButtonVisibility(bool isVisible);
    const std::string& searchName() const { return search_->text(); }
    void clearSearchName() { search_->setText(""); }

protected:
    void onAddedToStage() override;

private:
    Ref<ToggleButton> addToggle(const char* style, const char* toolTip);

    Ref<PickerList> pokerTypes_;
    Ref<PlacesCountButton> places_;
    Ref<ToggleButton> video_;
    Ref<ToggleButton> fast_;
    Ref<ToggleButton> friends_;
    Ref<TextInput> search_;
};

} // namespace poker::game
