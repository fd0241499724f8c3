#pragma once

#include <functional>
#include <sstream>

#include "display/DisplayContainer.h"
#include "display/GpuStage.h"
#include "foundation/events/ExtendedEventDispatcher.h"
#include "kernel/Signal.h"
#include "mvc/Context.h"

namespace poker {
class Button;
class TouchProcessor;
} // namespace poker
namespace poker::game {
class GameView;
class PokerGameModel;
} // namespace poker::game
namespace poker::server {
class CashDealer;
class GameServer;
struct Player;
} // namespace poker::server

namespace poker::gallery {

class ServerLine;

// Who sits at a table, which cards come, and what everybody does on his turn:
//
//     f c a       folds, checks or calls, goes all-in
//     600         puts in so many chips
//     s m         shows his cards at the end, or keeps them to himself
//
// The player himself uses the keys of his panel: "1/2 3/4 BANK ALL" are its presets, and "+0 +1 +2" is the
// key that he arms while the others act. Once nothing is left to do, all check or call.
struct RecordedHand {
    std::string name;
    int seats = 9;
    int smallBlind = 50;
    std::vector<int> stacks; // by seat, in big blinds: from 40 to 200
    std::uint64_t cards = 1; // the seed of the deck
    std::string moves;
    int me = -1; // the player's own seat; -1: he looks on
    bool isOmaha = false;
    bool isVideo = false;
    bool isVIP = false;
    double comesAfter = 0; // seconds: the table is opened in the middle of the hand
};
const std::vector<RecordedHand>& recordedHands();

// The screen of an open table as the program has it: the real flow, model, mediators and views. The local
// server's dealer leads the hands, without a broker. Time is that of the loop that is there.
class PlayedTable final : public Object {
public:
    PlayedTable(GpuStage& stage, RecordedHand hand);
    ~PlayedTable() override;

    // For the stage.
    Ref<DisplayContainer> screen = make<DisplayContainer>();
    Ref<game::GameView> view;
    Ref<game::PokerGameModel> game; // none until the table is opened
    Context& context() { return context_; }
    server::CashDealer& dealer() const { return *dealer_; }

    // The player leaves the table, and opens it again: also in the middle of a hand.
    void close();
    void open();
    // How often each of the server's pushes comes; none: once.
    std::function<int()> copies;

    // All that the table has to show lies there: the next stage of the hand begins, or the player acts.
    Signal<> rested;
    // The hand that was recorded; others follow.
    bool isOver() const { return isOver_; }

private:
    void wire();
    void connect();
    void seatPlayers();

    void after(double seconds, void (PlayedTable::*step)());
    void onStage(const Json& game);
    void move();
    void useKeys(const std::string& wish);
    void chooseBet();
    void raise();
    Ref<Button> keyAt(std::size_t index) const;
    void press(const Ref<DisplayObject>& object, double height = 0.5);

    GpuStage& stage_;
    RecordedHand hand_;
    std::istringstream moves_;
    Ref<foundation::ExtendedEventDispatcher> bus_ = make<foundation::ExtendedEventDispatcher>();
    Ref<LogManager> logs_ = make<LogManager>();
    Context context_{bus_};
    Ref<ServerLine> line_;
    Ref<server::GameServer> server_;
    server::CashDealer* dealer_ = nullptr;
    Ref<server::Player> me_;
    Ref<Registration> next_;
    std::string bet_;
    Ref<TouchProcessor> touches_;
    Point finger_;
    bool hasBegun_ = false;
    bool isOver_ = false;
};

} // namespace poker::gallery
