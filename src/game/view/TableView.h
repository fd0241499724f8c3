#pragma once

#include "game/view/TableInfoView.h"
#include "game/view/cards/CardPool.h"

namespace poker::game {

class MetaTable;

class TableViewEvent final : public DisplayEvent {
public:
    using DisplayEvent::DisplayEvent;
    static constexpr EventName<TableViewEvent> ON_SHOW_GAME{"on_show_game"};
};

// The scene of a table, as large as its felt. Seats may stand beyond that. Until init() there is the felt
// alone.
class TableView final : public Styled<TableView, LayoutGroup> {
public:
    TableView();

    // The game that the table was made for is to be seen now.
    void showGame() { raise(TableViewEvent::ON_SHOW_GAME); }
    void init(const MetaTable& layout, const TableMeasures& measures);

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

    // Goes by itself after a while.
    void showCroupierSpeech(Words message);
    void hideCroupierSpeech();

private:
    void addChair(Point place, Point sight);
    void addCroupier(const Rectangle& bounds);

    Layers layers_;
    Ref<CardPool> cards_;
    Ref<Label> speech_;
};

} // namespace poker::game
