/*
 * Plays sit-and-go tourneys through the real windows, while the server they run on is held in the
 * same test and can be steered directly. TourneyPlayer taps what a user would tap, and the tests
 * fill, start or drop the tourney on the server's side through game.server. The place that the
 * server reports is caught on its way to the player, and play compares it with what the window at
 * the end shows. The tables' pace is shared by both sides: a test raises it to keep a tourney from
 * beginning by itself, and sets it back before hands are to be played. Each test ends by checking
 * that the program has collected no errors.
 */
#include <gtest/gtest.h>

#include "camera/TestCamera.h"
#include "controls/LoadingBar.h"
#include "foundation/text/StringUtil.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "game/lists/TablesDataGridCellRenderer.h"
#include "popup/frame/HeaderPanel.h"
#include "popup/frame/PopupTabPanel.h"
#include "support/Loading.h"
#include "support/PlayedProgram.h"
#include "tables/Tourney.h"
#include "tourney/SnGTourneyGameService.h"
#include "tourney/popups/PopupFinishSnGView.h"

using namespace poker;

namespace {

constexpr const char* LOBBY = "tourney_type";
constexpr double PACE = 0.1;

// Takes part in tourneys, from the lobby to the end and home again.
class TourneyPlayer {
public:
    explicit TourneyPlayer(PlayedProgram& program) : game(program) {
        auto& toInbox = game.server->tables->toInbox;
        // Puts itself in front of the server's inbox callback and passes each message on unchanged
        // through the former one, held as send. The callback keeps this object's address, so the
        // object has to stay where it is while messages are sent.
        toInbox = unowned([this, send = toInbox](server::Player& player, const std::string& provider, int key,
                                                 const Json& body) {
            constexpr int FINISH = 28;
            // The restart test sets game.program to null and drops the tourney meanwhile. What is
            // sent then doesn't count as a place, nor does what goes to other players.
            if (key == FINISH && game.program && &player == &game.player())
                place = toInt32(body["tourneyPosition"].number());
            send(player, provider, key, body);
        });
    }

    void openInfo(const std::string& name) {
        game.tap(LOBBY);
        game.tap(row(name));
    }
    // Registers or withdraws, whichever is offered, and waits for what comes of it.
    void change() {
        // isOffered leaves here the button that it found last, so the tap below needs no second
        // search. The names are tried in order, and the first that is there wins.
        Control* button = nullptr;
        const auto isOffered = [&] {
            for (const char* name : {"popups.quickGame.sng.deregister", "popups.tourneyInfo.tourney.register",
                                     "popups.tourneyInfo.tourney.deregister"}) {
                if ((button = game.find(name))) return true;
            }
            return false;
        };
        if (!game.waitFor(isOffered)) throw game.failure("He can neither register nor withdraw");
        game.tap(*button);
        // Long enough for the latest answer in WRONGS, with its delay of 7000, to be in before the
        // two sides are compared.
        game.pass(8);
        // Compares the program's belief with the server's. It must hold whether the request went
        // through or not, so a wrong answer may fail the change but not leave them at odds.
        EXPECT_EQ(game.get<tourney::SnGTourneyGameService>()->isTourneyAvailable(), isRegistered());
    }
    std::function<void()> onTable; // at his first turn
    // Asks the server, not the program, so it stays true when an answer was lost on the way.
    bool isRegistered() { return game.server->tables->tourneyOf(game.player()) != nullptr; }

    // Registers by hand and returns the server's own tourney, for the test to steer. The button to
    // withdraw is the sign that the registration has arrived; only then is there a tourney to
    // dereference.
    server::Tourney& enter(const std::string& name) {
        openInfo(name);
        game.tap("popups.tourneyInfo.tourney.register");
        game.await("popups.quickGame.sng.deregister");
        return *game.server->tables->tourneyOf(game.player());
    }

    // He always calls. The others give up until no more than these are left.
    void play(const std::string& name, int players = 100) {
        // Noted before he enters, because registering already costs the price.
        const double chips = game.player().chips();
        server::Tourney& tourney = enter(name);
        tourney.fill();
        game.await("popups.quickGame.sng.takePlace");
        game.savePicture(name + "-closed");

        game.awaitTurn();
        if (onTable) onTable();
        game.savePicture(name + "-table");
        // Each pass takes out one opponent until the server counts no more than asked for. With
        // the default of 100 a smaller tourney loses nobody here. With 1 only he is left, and with
        // 0 opponentAt would throw once the others are gone.
        while (tourney.contract(*tourney.dealers().front()).usersCount > players)
            tourney.withdraw(opponentAt(tourney));
        // Those who have room at the first table come together there.
        if (players > 1 && players <= tourney.kind.table.seats) awaitTable(tourney.kind.table.id);
        game.server->tables->pace = 0.02; // the blinds go up with nearly each hand
        // Looks for the button anew in each short step, since it comes and goes with his turns.
        // The loop ends with the final window, whether he has won or is out.
        while (game.all<tourney::PopupFinishSnGView>(game.stage()).empty()) {
            if (Control* call = game.find("check_call_button_type")) game.tap(*call);
            game.pass(0.1);
        }
        // Back to the usual pace before he goes home, as the next tourney of the list is played
        // with the same server.
        game.server->tables->pace = PACE;
        game.savePicture(name + "-end");
        const auto labels = game.all<Label>(game.stage());
        EXPECT_TRUE(std::any_of(labels.begin(), labels.end(),
                                [this](Label* label) { return label->text() == std::to_string(place); }))
            << "place " << place << " at " << name;
        // What the tourney may have cost him at most. With a price of 100 and a prize of 40 for
        // his place, paid is 60, so of 1000 chips at least 940 must be left.
        const server::Chips paid = tourney.kind.price() - tourney.kind.prize(place);
        EXPECT_GE(game.player().chips(), chips - static_cast<double>(paid)); // bounties come on top
        goHome();
        game.savePicture(name + "-home");
        std::cout << name << ": place " << place << std::endl;
    }
    void awaitTable(int id) {
        // The holder is fetched at each call, so this works after a restart too. The game in it is
        // asked for again at every look, because moving to another table replaces it, and there
        // may be none on the way.
        const auto current = game.get<game::CurrentGame>();
        const auto isThere = [&] {
            const auto open = current->get();
            return open && open->hasTable() && open->table().id() == id;
        };
        if (!game.waitFor(isThere)) throw game.failure("He doesn't come to table " + std::to_string(id));
    }
    // Play begins wherever he is, or on his way: it finds him. Then the other one gives up.
    void beFetched(server::Tourney& duel) {
        duel.start();
        awaitTable(duel.kind.table.id);
        // Sent in every case, though only one of the moments has minimised the window. He has to
        // be able to see his turn.
        game.turnWindow(SDL_WINDOWEVENT_RESTORED);
        game.awaitTurn();
        duel.withdraw(opponentAt(duel));
        if (!game.waitFor([&] { return !game.all<tourney::PopupFinishSnGView>(game.stage()).empty(); }))
            throw game.failure("It doesn't end");
        EXPECT_EQ(place, 1);
        goHome();
    }

private:
    // Who is out may watch the others; their end brings him home, and leaves his window open.
    void goHome() {
        // Closes one window per round, found as a button that sits directly in a HeaderPanel, and
        // gives up after about 300 seconds (600 rounds of 0.5). The lobby's button ends the loop
        // even if a window is still open.
        for (int i = 0; !game.find(LOBBY); ++i) {
            if (Button* close = game.find<Button>(
                    [](Button& button) { return dynamic_cast<popup::HeaderPanel*>(button.parent()); }))
                game.tap(*close); // also the bonus of the day
            game.pass(0.5);
            if (i == 600) throw game.failure("He doesn't come home");
        }
    }
    // Finds the lobby's line whose first label is exactly this name. The list shows only a part of
    // its lines, so it is dragged on by 70 points whenever five seconds have brought nothing. Page
    // 10 throws, which makes eleven looks and ten drags.
    DisplayObject& row(const std::string& name) {
        using Cell = game::TablesDataGridCellRenderer;
        Cell* found = nullptr;
        const auto isWanted = [&](Cell& cell) {
            const auto labels = game.all<Label>(cell);
            return !labels.empty() && labels.front()->text() == name;
        };
        for (int page = 0; !game.waitFor([&] { return (found = game.find<Cell>(isWanted)) != nullptr; }, 5);
             ++page) {
            if (page == 10) throw game.failure(name + " isn't listed");
            game.drag({340, 290}, {340, 220});
        }
        return *found;
    }
    // The first opponent in the order of tables and seats. Who is leaving already is passed over,
    // so that nobody is withdrawn twice.
    server::Player& opponentAt(const server::Tourney& tourney) const {
        for (const auto& dealer : tourney.dealers()) {
            for (int i = 0; i < dealer->kind.seats; ++i) {
                const server::Seat& seat = dealer->table().seat(i);
                if (!seat.isFree() && !seat.isLeaving && seat.player != &game.player()) return *seat.player;
            }
        }
        throw Error("Nobody is left");
    }

    PlayedProgram& game;
    // Zero until the first message of the end arrives, and kept from one tourney to the next.
    int place = 0; // as the server has told it
};

// He is moved to another table, and ends among the last three. Or those that somebody wants to see:
// TOURNEYS=Etna,Teide,Ararat:1 (as the winner). All news come twice: that changes nothing.
TEST(Tourneys, leadFromTheLobbyToTheLastChipAndHome) {
    const char* wanted = std::getenv("TOURNEYS");
    PlayedProgram game(PACE);
    game.signIn();
    TourneyPlayer player(game);
    auto& toPlayer = game.server->tables->toPlayer;
    // Set only after signing in, so the doubling begins with the lobby. Both sends carry the same
    // key and body.
    toPlayer = unowned(
        [send = toPlayer](const server::Player& to, const std::string& provider, int key, const Json& body) {
            send(to, provider, key, body);
            send(to, provider, key, body);
        });
    // "Etna,Ararat:1" gives play("Etna") with nobody withdrawn below 100, then play("Ararat", 1).
    // What follows the colon must be a number, or std::stoi throws.
    for (const Text& tourney : foundation::StringUtil::split(wanted ? wanted : "Elbrus:3", ',')) {
        const auto parts = foundation::StringUtil::split(tourney, ':');
        parts.size() > 1 ? player.play(parts[0], std::stoi(parts[1])) : player.play(parts[0]);
    }
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

TEST(Tourneys, showTheirPlayersByCamera) {
    const auto camera = make<TestCamera>();
    // The camera is put in place before the program starts, so that it is there from the
    // beginning.
    Camera::all() = {camera};
    PlayedProgram game(PACE);
    game.signIn();
    TourneyPlayer player(game);
    player.onTable = [&] { EXPECT_TRUE(game.waitFor([&] { return camera->isFilming(); })); };
    // With 1 the others all give up after his first turn, when onTable has already seen the camera
    // run. By the time play returns he is home, and the camera must be off.
    player.play("Kenya", 1);
    EXPECT_FALSE(camera->isFilming());
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

TEST(Tourneys, fetchThePlayerFromWhereverHeIs) {
    PlayedProgram game(PACE);
    game.signIn();
    TourneyPlayer player(game);
    // Brings him into a hand at another table, while the duel waits for its start.
    const auto sitDown = [&] {
        game.closeWindows();
        game.tap("play_now_type");
        game.tap("popups.buyIn.actionButton.play");
        game.awaitTurn();
    };
    // Each entry leaves him in the middle of something. The functions don't wait for the end of
    // what they begin, since beFetched has to start the duel right then.
    const std::vector<std::pair<const char*, std::function<void()>>> moments{
        {"under the lobby's windows", [] {}},
        {"in a hand, with the drawer open",
         [&] {
             sitDown();
             game.tap("theme_style_name_open_top_panel");
         }},
        {"on the way to a table",
         [&] {
             game.closeWindows();
             game.tap("play_now_type");
         }},
        {"between two tables",
         [&] {
             sitDown();
             game.drag({500, 200}, {20, 200});
         }},
        {"on the way home",
         [&] {
             sitDown();
             game.tap("theme_style_name_open_top_panel");
             game.pass(1); // until it lies still
             game.tap("view.gameSidePanel.exit");
         }},
        {"with the window hidden", [&] { game.turnWindow(SDL_WINDOWEVENT_MINIMIZED); }},
    };
    for (const auto& [name, come] : moments) {
        SCOPED_TRACE(name);
        std::cout << name << std::endl;
        server::Tourney& duel = player.enter("Etna");
        // Slowed down before fill, because a full tourney would otherwise begin after its
        // countdown. The usual pace returns before come(), which may need a turn at another table.
        game.server->tables->pace = 10; // play doesn't begin by itself
        duel.fill();
        game.await("popups.quickGame.sng.takePlace");
        game.server->tables->pace = PACE;
        come();
        player.beFetched(duel);
    }
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

// The program ends and starts again, while the server runs on: both agree on all.
TEST(Tourneys, goOnAfterARestartOfTheProgram) {
    PlayedProgram game(PACE);
    game.signIn();
    TourneyPlayer player(game);
    game.server->tables->pace = 10; // nobody comes, and nothing begins by itself
    server::Tourney& duel = player.enter("Etna");
    // Starts a new program against the same server, and waits until registration, status and chips
    // agree with what the server holds. The services are fetched inside the condition, as those of
    // the former program are of no use any more.
    const auto restart = [&] {
        game.start();
        const auto isThere = [&] {
            const auto registration = game.get<tourney::SnGTourneyGameService>();
            return registration->isTourneyAvailable() && registration->tourneyStatus() == duel.status() &&
                   game.get<player::UserApplicationModel>()->getCurrencyAmountById(0) ==
                       game.player().chips();
        };
        if (!game.waitFor(isThere)) throw game.failure(duel.status() + " isn't as it was");
        game.closeWindows();
    };
    // After a restart he may find himself away, and then gets no turn until he has tapped that he
    // is back. So either button ends the first wait.
    const auto awaitTurn = [&] {
        constexpr const char* BACK = "view.backFromAway"; // who has missed a turn is away
        game.waitFor([&] { return game.find("check_call_button_type") || game.find(BACK); });
        if (game.find(BACK)) game.tap(BACK);
        game.awaitTurn();
    };
    // The moment of the start rather than the time left, which shrinks while the program restarts.
    // With the clock at 50000 and 30000 left it is 80000, and 2000 later, with 28000 left, it is
    // 80000 again.
    const auto startTime = [&] {
        return game.loop.wallTime() + game.get<tourney::SnGTourneyGameService>()->timeToStartTourney();
    };
    constexpr double SECOND = 1000;
    // The first of four restarts, each at a later stage: registered, counting down, seated before
    // the start, and in play.
    restart();
    duel.fill();
    game.await("popups.quickGame.sng.beforeBeginningNotification");
    const double start = startTime();
    restart();
    EXPECT_NEAR(startTime(), start, SECOND);
    game.tap(LOBBY);
    game.tap("popups.quickGame.sng.takePlace");
    player.awaitTable(duel.kind.table.id);
    restart();
    player.awaitTable(duel.kind.table.id);
    EXPECT_NEAR(startTime(), start, SECOND);
    game.server->tables->pace = PACE;
    duel.start();
    awaitTurn();
    restart();
    player.awaitTable(duel.kind.table.id);
    awaitTurn();
    EXPECT_TRUE(duel.has(game.player()));

    // Without a program nobody hears that the tourney is dropped. The next start has to find out
    // by itself that there is neither a tourney nor a table to return to.
    game.program = nullptr;
    duel.drop();
    game.start();
    game.closeWindows();
    game.await(LOBBY);
    EXPECT_FALSE(game.get<game::CurrentGame>()->get());
    EXPECT_FALSE(game.get<tourney::SnGTourneyGameService>()->isTourneyAvailable());
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

// What may become of an answer.
const server::Script WRONGS[] = {
    {.isDropped = true}, {.isFailed = true}, {.body = Json::object()}, {.isLost = true}, {.delay = 7000}};

// The player can go on.
TEST(Tourneys, wrongAnswersBlockNothing) {
    PlayedProgram game(PACE);
    game.signIn();
    TourneyPlayer player(game);
    game.server->tables->pace = 100; // nobody else comes
    player.openInfo("Etna");
    // Taken by value, since each copy gets the name of the method it is to spoil.
    for (server::Script wrong : WRONGS) {
        for (const char* method : {"registerSitNGo", "deregisterSitNGo"}) {
            const bool isFromWithin = method == std::string("deregisterSitNGo");
            if (wrong.body && isFromWithin) continue; // nothing of it is read
            // Brings him to the side from which the method can be called, with a proper answer,
            // before the wrong one is set up.
            if (player.isRegistered() != isFromWithin) player.change();
            ASSERT_EQ(player.isRegistered(), isFromWithin);
            wrong.method = method;
            game.server->play(wrong);
            player.change();
        }
    }
    // Which state the last wrong answer left isn't fixed, so only the turn to the opposite is
    // checked.
    const bool isIn = player.isRegistered();
    player.change(); // and now it works
    EXPECT_NE(player.isRegistered(), isIn);
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

TEST(Tourneys, wrongAnswersBlockNeitherTheWindowNorTheWayToTheTable) {
    constexpr const char* TAKE_PLACE = "popups.quickGame.sng.takePlace";
    PlayedProgram game(PACE);
    game.signIn();
    TourneyPlayer player(game);
    game.server->tables->pace = 100; // nobody else comes
    server::Tourney& tourney = player.enter("Elbrus");
    // Spoils the next five answers to a method. Some are left over as a rule, so clearScripts must
    // follow before the next kind is tried.
    const auto play = [&](server::Script wrong, const char* method) {
        wrong.method = method;
        wrong.times = 5; // more often than it is asked for
        game.server->play(wrong);
    };
    const auto isLoaded = [&] { return !isLoading(game.stage()); };
    for (const server::Script& wrong : WRONGS) {
        play(wrong, "getTourneyPlayers");
        play(wrong, "getTourneyTables");
        game.closeWindows();
        game.tap(LOBBY);
        game.tap("popups.quickGame.sng.details");
        // Page 0 comes last, as the button awaited after the loop is to be found there. On every
        // page the sign of loading must go away, even without a usable answer.
        for (const std::size_t page : {1, 3, 0}) {
            game.tap(*game.all<ToggleButton>(*game.all<popup::PopupTabPanel>(game.stage()).at(0)).at(page));
            game.pass(1);
            EXPECT_TRUE(game.waitFor(isLoaded, 20)) << page;
        }
        game.await("popups.tourneyInfo.tourney.deregister");
        game.server->clearScripts();
    }

    tourney.fill();
    for (const server::Script& wrong : WRONGS) {
        play(wrong, "takePlaceSitNGo");
        game.closeWindows();
        game.tap(LOBBY);
        game.tap(TAKE_PLACE);
        // Time enough for the program to give up waiting for an answer and recover.
        game.pass(40);
        game.server->clearScripts();
        if (game.table()) break; // though he hasn't heard that he may sit there
    }
    // The table is the one that the server has given him, which needn't be the tourney's first.
    player.awaitTable(tourney.dealerOf(game.player())->kind.id);
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

} // namespace
