#pragma once

#include "controls/View.h"
#include "kernel/Subject.h"
#include "popup/PopupMediator.h"
#include "popup/Windows.h"
#include "popup/frame/BasePopupView.h"

namespace poker::tourney {

class SnGTourneyGameService;

// The sit-and-go at which the player is registered, and what he can do about it.
class PopupSnGGameView final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> TAKE_TOURNEY_PLACE{"take_tourney_place"};
    static constexpr EventName<ControlEvent> GOTO_REGISTERED_TABLE_TRIGGERED{
        "goto_registered_table_triggered"};
    static constexpr EventName<ControlEvent> DEREGISTER_TRIGGERED{"deregister_triggered"};
    static constexpr EventName<ControlEvent> ON_BUTTON_SELECT_TOURNEY_TRIGGERED{
        "on_button_select_tourney_triggered"};

    PopupSnGGameView();
    popup::RegisteredTourneyOpening data;

    void setModel(const table::TourneyTableModel& tableModel);
    void setParticipants(int usersCount, int placesCount);
    void showQuickTakePlaceButton() { actions_->addChildAt(takePlace_, 0); }
    void hideQuickTakePlaceButton() { takePlace_->removeFromParent(); }
    // Nothing else shows then.
    void showNoTourney() { showEmptyContent(phrase("popups.quickGame.sng.noTourney")); }
    void showCountDownTime(const std::string& timeLeft);
    void showWaitingPlayers();
    void clearWaitingLabel() { waiting_->setText(""); }

private:
    Ref<Button> makeAction(const char* label, const char* style, const EventName<ControlEvent>& event);

    Ref<Image> typeIcon_;
    Ref<Label> typeName_;
    Ref<Label> participants_;
    Ref<Label> waiting_;
    Ref<LayoutGroup> actions_;
    Ref<Button> takePlace_;
};

class PopupSnGGameViewMediator final : public popup::PopupMediator<PopupSnGGameView> {
public:
    void initialize() override;

private:
    void showRegistration();
    void showParticipants();
    void applyStatus();
    void showTimeLeft(double milliseconds);
    void takePlace();
    void deregister();

    Inject<SnGTourneyGameService> registration;
    Inject<popup::Window<popup::TableListOpening>> lists;
    Inject<popup::Window<popup::TourneyInfoOpening>> info;
    Subject tourney_{this};
    Subject countdown_{this};
};

} // namespace poker::tourney
