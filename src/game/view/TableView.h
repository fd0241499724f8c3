#pragma once

#include "game/view/TableInfoView.h"
#include "game/view/cards/CardPool.h"

namespace poker {
class ListCollection;
}
namespace poker::profile {
class PopUpMenu;
struct PopUpMenuItem;
} // namespace poker::profile

namespace poker::game {

class BoardCardsComponent;
class ChipsContainer;
class MetaTable;
class PlaceView;
class RewardModel;

class TableViewEvent final : public DisplayEvent {
public:
    using DisplayEvent::DisplayEvent;
    static constexpr EventName<TableViewEvent> ON_SHOW_GAME{"on_show_game"};
    // While a reward is paid.
    static constexpr EventName<TableViewEvent, Ref<RewardModel>> ON_SHOW_WIN_COMBINATION{
        "on_show_win_combination"};
    static constexpr EventName<TableViewEvent, Ref<RewardModel>> ON_SHOW_WIN_COMBINATION_COMPLETE{
        "on_show_win_combination_complete"};
    static constexpr EventName<TableViewEvent, profile::PopUpMenuItem> CROUPIER_BUTTON_TRIGGERED{
        "croupier_button_triggered"};
};

// Whoever deals in this edition: he is slimmer than she, in the same space.
Ref<Image> croupierPicture(double width, double height);

// The scene of a table, as large as its felt. Seats may stand beyond that. Until init() there is the felt
// alone.
class TableView final : public Styled<TableView, LayoutGroup> {
public:
    TableView();

    // The game that the table was made for is to be seen now.
    void showGame() { raise(TableViewEvent::ON_SHOW_GAME); }
    void init(const MetaTable& layout, bool isVideo = false);

    // What lies on the felt, each above the one before. Whoever shows something there puts it in.
    struct Layers {
        Ref<DisplayContainer> chairs = make<DisplayContainer>();
        Ref<TableInfoView> info = make<TableInfoView>();
        Ref<DisplayContainer> croupier = make<DisplayContainer>();
        Ref<DisplayContainer> pocketCards = make<DisplayContainer>();
        Ref<DisplayContainer> chips = make<DisplayContainer>();
        Ref<DisplayContainer> boardCards = make<DisplayContainer>();
        Ref<DisplayContainer> flyingChips = make<DisplayContainer>();
        Ref<DisplayContainer> dealerChips = make<DisplayContainer>();
        Ref<DisplayContainer> seats = make<DisplayContainer>();
    };
    const Layers& layers() const noexcept { return layers_; }
    TableInfoView& info() const { return *layers_.info; }
    // Shared by the board and all seats; after init().
    const Ref<CardPool>& cards() const noexcept { return cards_; }
    BoardCardsComponent& board() const { return *board_; }
    // The stacks of bets and pots; after init().
    const Ref<ChipsContainer>& chips() const noexcept { return chips_; }

    // In the order of the layout; after init().
    const std::vector<Ref<PlaceView>>& seats() const noexcept { return seats_; }

    // What a player can do for the croupier, or she for him; after init().
    void setCroupierMenu(const Ref<ListCollection>& items);
    // Goes by itself after a while.
    void showCroupierSpeech(Words message);
    void hideCroupierSpeech();
    // To be called whenever the table has another scale.
    void placeSpeech();

private:
    void addChair(Point place, Point sight);
    void addCroupier(const Rectangle& bounds);

    Layers layers_;
    Ref<CardPool> cards_;
    Ref<BoardCardsComponent> board_;
    Ref<ChipsContainer> chips_;
    std::vector<Ref<PlaceView>> seats_;
    Ref<profile::PopUpMenu> croupierMenu_;
    Ref<Label> speech_;
    Point speechPlace_;
    Point playerSize_;
};

} // namespace poker::game
