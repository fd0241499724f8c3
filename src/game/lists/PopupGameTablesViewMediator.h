#pragma once

#include "game/lists/PopupRegularGameTablesView.h"
#include "popup/PopupMediator.h"

namespace poker::player {
class UserApplicationModel;
}
namespace poker::table {
class GameRoomService;
class RoomModel;
} // namespace poker::table

namespace poker::game {

// Fills the lists from the rooms, and takes the player to the table that he chooses. While a list is open,
// the rooms that it has shown follow the server.
class PopupGameTablesViewMediator final : public popup::PopupMediator<PopupRegularGameTablesView> {
public:
    void initialize() override;
    void destroy() override;

private:
    void setPokerType(const Text& pokerType);
    void changeRoom();
    void load();
    void onLoaded();
    void onFailed();
    void checkEmpty();
    void onChosen(const Ref<table::TableModel>& table);

    Inject<table::GameRoomService> rooms;
    Inject<player::UserApplicationModel> user;
    Inject<popup::Window<popup::TourneyInfoOpening>> tourneyInfo;
    popup::TableListOpening opening_; // its table only until a room is there
    Text pokerType_;
    Ref<table::RoomModel> room_;
    Subject shown_{this}; // the room
};

// The list of cash tables or that of sit-and-go tables, as it is asked for.
class TableLists final : public Object, public popup::Window<popup::TableListOpening> {
public:
    void open(const popup::TableListOpening& opening, bool hidePrevPopups) override;
    bool isOpen() const override;

private:
    Inject<popup::PopupManager, LATE> popups;
};

} // namespace poker::game
