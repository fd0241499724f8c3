#pragma once

#include "controls/Buttons.h"
#include "controls/View.h"
#include "kit/PickerList.h"
#include "kit/Rows.h"
#include "popup/PopupMediator.h"
#include "popup/Windows.h"
#include "popup/frame/BasePopupView.h"

namespace poker {
class TabBar;
}
namespace poker::controls {
class ExtendedSlider;
}

namespace poker::tourney {

// A table::TourneyType with its picture.
class TourneyPickerRow final : public RowOf<TourneyPickerRow, Text> {
    void initialize() override;
    void commitData() override;
    void draw() override;
    Ref<ToggleButton> button_ = make<ToggleButton>();
};

// Several kinds of tourneys at once, and never none.
class TourneyPickerList final : public PickerList {
public:
    TourneyPickerList();
};

// Chooses among the sit-and-go tourneys.
class PopupQuickTourneyView final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> ON_SLIDER_ROOM_TYPE_CHANGE{"on_slider_room_type_change"};
    static constexpr EventName<ControlEvent> ON_BUTTON_SELECT_TRIGGERED{"on_button_select_triggered"};

    PopupQuickTourneyView();

    // The second one is chosen.
    void setRoomTypes(int sliderSteps);
    int roomTypeValue() const;
    void setSelectedRoomType(const char* roomTypeName, double minDeposit, double maxDeposit);
    Text selectedPokerType() const;

private:
    Ref<TabBar> pokerTypeTabBar_;
    Ref<Label> roomType_;
    Ref<Label> deposit_;
    Ref<controls::ExtendedSlider> roomTypeSlider_;
    Ref<controls::SelectToggleGroup> video_ = make<controls::SelectToggleGroup>();
};

class PopupQuickTourneyViewMediator final : public popup::PopupMediator<PopupQuickTourneyView> {
public:
    void initialize() override;

private:
    void showRoomType();

    Inject<popup::Window<popup::TableListOpening>> lists;
};

} // namespace poker::tourney
