#pragma once

#include "controls/View.h"

namespace poker::controls {
class LoadingBar;
}
namespace poker::game {
class MetaTable;
class PokerGameModel;
} // namespace poker::game

namespace poker::lobby {

class LobbyPlaceView;

// The seats of the lobby's table, spread over all the room that there is.
class LobbyGameRoom final : public Styled<LobbyGameRoom, LayoutGroup> {
public:
    void setPlaces(const game::MetaTable& layout, int placesCount, bool isVideo = false);
    void clear();
    const std::vector<Ref<LobbyPlaceView>>& places() const noexcept { return places_; }

protected:
    void draw() override;

private:
    void spread(double scale);
    bool isCovered() const;

    std::vector<Point> points_; // from 0 to 1 in each direction
    std::vector<Ref<LobbyPlaceView>> places_;
};

// How many play there.
class PlaceInfoPanel final : public Styled<PlaceInfoPanel, LayoutGroup> {
public:
    PlaceInfoPanel();
    void setPlayers(int players, int places);
    const std::string& text() const;

private:
    Ref<Label> count_;
};

// A table of the lobby with who plays there now, and the ways to it and to the next one.
class LobbyGameView final : public Styled<LobbyGameView, LayoutGroup> {
public:
    static constexpr EventName<ControlEvent> LEFT_BUTTON_TRIGGERED{"left_button_triggered"};
    static constexpr EventName<ControlEvent> RIGHT_BUTTON_TRIGGERED{"right_button_triggered"};
    static constexpr EventName<ControlEvent> PLAY_BUTTON_TRIGGERED{"play_button_triggered"};

    LobbyGameView(double width, double height);

    // Without a table there is nobody to see, and nothing to play.
    void setPokerGame(const game::PokerGameModel& game);
    void setPokerGame(const game::MetaTable& layout, int players, int places, bool isVideo = false);
    void updateCountPlayers(int players, int places) { count_->setPlayers(players, places); }
    void clear();

    void setShowLoadingBar(bool isShown);
    void setArrowsEnabled(bool isEnabled);
    bool isLoading() const;
    bool areArrowsEnabled() const { return left_->isEnabled(); }
    bool isPlayable() const { return play_->visible(); }

    LobbyGameRoom& room() const noexcept { return *room_; }
    const PlaceInfoPanel& count() const noexcept { return *count_; }

private:
    Ref<Button> addArrow(const char* style, const EventName<ControlEvent>& event, const Place& place);

    Ref<controls::LoadingBar> bar_;
    Ref<Button> left_;
    Ref<Button> right_;
    Ref<LobbyGameRoom> room_;
    Ref<PlaceInfoPanel> count_;
    Ref<Button> play_;
};

} // namespace poker::lobby
