#pragma once

#include "controls/View.h"
#include "profile/PopUpMenu.h"

namespace poker::game {

class BaseActionPanelView;
class TableView;

class GameRoomEvent final : public DisplayEvent {
public:
    using DisplayEvent::DisplayEvent;
    static constexpr EventName<GameRoomEvent> MOVE_PLAYER_BACK{"move_player_back"};
};

// An open table, and where the player acts.
class GameRoom final : public StageGroup, public profile::KeyScreen {
public:
    GameRoom();

    // The felt alone: a table that is yet to be opened.
    void showTable();
    // The game that is open now, with the action panel above all else.
    void showGame();

    // At a tourney's table.
    void showTourneyPanel();

    // For a player who is away. It says how long his seat is still his.
    void showMovePlayerBackButton();
    void hideMovePlayerBackButton();
    void updateMovePlayerBackCountDownTime(const std::string& timeLeft);

    // Flies from seat to seat, over the board. The points are those of the felt.
    void showRespect(Point sender, Point receiver);

    bool isKeyAt(Point onStage) const override;
    TableView& table() const { return *table_; }

protected:
    void draw() override;

private:
    void placeTable();

    Ref<DisplayContainer> shadow_ = make<DisplayContainer>(); // in the units of the table
    Ref<DisplayContainer> ground_ = make<DisplayContainer>(); // the table itself
    Ref<TableView> table_;
    Ref<BaseActionPanelView> panel_;
    Ref<Button> moveBack_ = make<Button>();
};

} // namespace poker::game
