/*
 * Checks that players with cameras see each other at the table, and that nobody is filmed or shown
 * who shouldn't be. Faces directs three guests by written orders: obey carries out an order in a
 * guest's program and answers in words, and the fixture compares these with the seats on its
 * server. The other tests use Filmed, a single signed-in player, and replace Camera::all() and
 * Camera::permission(), which are shared state, to bring about trouble with camera, permission or
 * moderators. A picture of TestCamera carries a mark with its owner and time, so a guest can tell
 * whose face he sees and how fresh it is.
 */
#include <gtest/gtest.h>

#include <random>
#include <sstream>

#include "camera/TestCamera.h"
#include "connection/ConnectionService.h"
#include "connection/ServerEvent.h"
#include "display/Png.h"
#include "foundation/events/ApplicationEvent.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "game/view/TableView.h"
#include "lobby/webcams/LobbyWebCamButton.h"
#include "lobby/webcams/LobbyWebCamItemRenderer.h"
#include "profile/VideoAvatar.h"
#include "social/SocialEvent.h"
#include "support/Company.h"
#include "support/Flavour.h"
#include "support/Platform.h"
#include "support/Spender.h"
#include "support/TestMark.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "table/GameEvent.h"
#include "tables/CashDealer.h"
#include "video/LobbyVideoService.h"
#include "video/popups/PopupClaimVideo.h"

using namespace poker;

namespace {

// Somebody with a camera of his own, who goes where he is told, and says whom he sees.
std::string obey(PlayedProgram& game, const std::string& order) {
    // An order is a word, with a number where one is needed, as in "enter 900". Without it number
    // stays 0. Orders that have nothing to report fall through to "done".
    std::istringstream words(order);
    std::string what;
    int number = 0;
    words >> what >> number;
    const auto bus = game.get<EventDispatcher>();
    const auto table = [&] { return game.get<game::CurrentGame>()->get(); };
    // Needs an earlier "film", for at(0) throws on an empty list.
    const auto isFilming = [] { return Camera::all().at(0)->isFilming(); };
    if (what == "film") {
        // The number becomes the owner in the camera's marks, by which "look" recognises the
        // guest.
        Camera::all() = {make<TestCamera>(static_cast<std::uint8_t>(number))};
    } else if (what == "enter") {
        bus->raise(table::EnterGameEvent::ENTER_GAME, table::EnterGameTablePayload::withTableID(number));
        if (!game.waitFor([&] { return table() && game.find(keys::DRAWER); })) throw game.failure("No table");
    } else if (what == "sit") {
        // Another guest may take the chair between the look and the tap. Then no buy-in appears
        // within five seconds, and the next free chair is tried.
        while (!game.find(keys::BUY_IN)) {
            if (!game.waitFor([&] { return game.chair(); })) throw game.failure("No chair is free");
            game.tap(*game.chair());
            game.waitFor([&] { return game.find(keys::BUY_IN); }, 5);
        }
        game.tap(keys::BUY_IN);
    } else if (what == "stand") {
        bus->raise(table::GameEvent::ON_LEAVE_PLACE, table());
    } else if (what == "leave") {
        bus->raise(foundation::ApplicationEvent::LEAVE_GAME);
    } else if (what == "logout") {
        bus->raise(social::SocialEvent::ON_USER_LOGOUT);
    } else if (what == "reconnect") {
        bus->raise(connection::ServerEvent::INVALID_SESSION);
    } else if (what == "play") { // for a while
        // Five seconds in ten steps. He calls when asked, and comes back if he has been set away,
        // so that the hands go on.
        for (int i = 0; i < 10; ++i) {
            for (const char* key : {keys::CALL, keys::BACK})
                if (game.find(key)) game.tap(key);
            game.pass(0.5);
        }
    } else if (what == "dark") { // within a second
        return game.waitFor([&] { return !isFilming(); }, 1) ? "dark" : "films";
    } else if (what == "look") { // the cameras by seat, and how old their pictures are
        // Three numbers for each guest seen: seat, owner of the camera and age of the picture.
        // "cameras: 2 1 340 5 3 410 " means that guest 1 shows at seat 2 and guest 3 at seat 5.
        std::string seen = "cameras: ";
        for (profile::VideoAvatar* avatar : game.all<profile::VideoAvatar>(game.stage())) {
            const auto picture = avatar->snapShot();
            const auto mark = picture ? readTestMark(*picture) : std::nullopt;
            const game::PlaceView* seat = nullptr;
            // The avatar doesn't know its seat, so its parents are climbed until one is a
            // PlaceView. An avatar outside of any seat is left out.
            for (DisplayObject* outer = avatar; outer && !seat; outer = outer->parent())
                seat = dynamic_cast<game::PlaceView*>(outer);
            const bool isGuest = mark && mark->owner >= 1 && mark->owner <= 3; // and no computer player
            if (isGuest && seat)
                seen += std::to_string(seat->index()) + " " + std::to_string(mark->owner) + " " +
                        std::to_string(ageOf(*mark, Loop::current().wallTime())) + " ";
        }
        return seen;
    }
    return "done";
}

// Three guests and a video table, number 900, on a server that the test can look into. Guests
// count from 0 here but their cameras from 1, so guests[0] shows camera 1.
struct Faces : testing::Test, Company {
    Faces() : Company(&obey) {
        const server::Stakes stakes{false, 50};
        dealer = &server->tables->openTable({.id = 900,
                                             .name = "Faces",
                                             .stakes = stakes,
                                             .buyIn = server::CashTable::smallestBuyIn(stakes),
                                             .isVideo = true},
                                            0);
        for (std::size_t i = 0; i < guests.size(); ++i)
            tell(guests[i], "film " + std::to_string(i + 1));
    }

    bool isSitting(std::size_t guest) const {
        // Who has no seat gets a negative number from seatOf. That is never a key of sitting(), so
        // the answer is false, as it is for a seat that is only reserved.
        return sitting().contains(dealer->seatOf(*guests[guest].player));
    }
    void letSitDown(std::size_t guest) {
        tell(guests[guest], "sit");
        // An ASSERT in a helper ends only the helper. The test itself goes on, with the failure
        // noted.
        ASSERT_TRUE(waitFor([&] { return isSitting(guest); }, 60));
    }
    // Whose cameras everybody should see: those of the guests who sit there.
    std::map<int, int> sitting() const {
        // From seat to camera, in the same form as expectAllSeen builds from a guest's answer. If
        // the first guest sits at seat 4, it holds 4 with 1.
        std::map<int, int> seats;
        for (std::size_t i = 0; i < guests.size(); ++i) {
            const int seat = dealer->seatOf(*guests[i].player);
            if (seat >= 0 && !dealer->table().seat(seat).isReserved) seats[seat] = static_cast<int>(i + 1);
        }
        return seats;
    }
    void expectAllSeen(const std::vector<std::size_t>& viewers) {
        for (const std::size_t viewer : viewers) {
            // Declared outside the condition, so that the last look is still there for the
            // messages when time runs out.
            std::map<int, int> cameras;
            const auto isRight = [&] {
                cameras.clear();
                // Cuts off "cameras: ", which has nine characters. The rest is read in threes
                // until the text ends.
                std::istringstream seen(tell(guests[viewer], "look").substr(9));
                double oldest = 0;
                for (double seat = 0, camera = 0, age = 0; seen >> seat >> camera >> age;) {
                    cameras[static_cast<int>(seat)] = static_cast<int>(camera);
                    oldest = std::max(oldest, age);
                }
                // The age matters as much as the faces: a picture that has stopped still shows the
                // right owner, but grows older than a second. The seats are read from the server
                // anew each time, as they may change while we wait.
                return oldest < 1000 && cameras == sitting();
            };
            EXPECT_TRUE(waitFor(isRight, 60)) << "guest " << viewer + 1 << " sees " << cameras.size();
            // Repeats the comparison for its message, which prints both maps.
            EXPECT_EQ(cameras, sitting()) << "guest " << viewer + 1;
        }
    }

    server::CashDealer* dealer = nullptr;
};

TEST_F(Faces, everybodySeesWhoSitsThereAndNobodyElse) {
    tellAll("enter 900");
    for (const Guest& guest : guests)
        tell(guest, "sit");
    ASSERT_TRUE(waitFor([&] { return sitting().size() == 3; }, 60));
    expectAllSeen({0, 1, 2});

    tell(guests[0], "stand");
    EXPECT_EQ(tell(guests[0], "dark"), "dark");
    // He who stands is still at the table, and must see the others though nobody sees him.
    expectAllSeen({0, 1});
    tell(guests[0], "sit");
    // One sits down while another loses his connection, so both ways back to a seat run at the
    // same time.
    tell(guests[1], "reconnect");
    ASSERT_TRUE(waitFor([&] { return sitting().size() == 3; }, 60));
    expectAllSeen({0, 1, 2});

    tell(guests[1], "leave");
    EXPECT_EQ(tell(guests[1], "dark"), "dark");
    tell(guests[2], "logout");
    EXPECT_EQ(tell(guests[2], "dark"), "dark");
    // Alone at the table he must see exactly himself, since sitting() counts the viewer's own seat
    // too.
    expectAllSeen({0});
    for (const std::string& errors : tellAll("errors"))
        EXPECT_EQ(errors, "errors: ");
}

// ROUNDS=100 makes it ten minutes.
TEST_F(Faces, areRightWhoeverComesGoesOrLosesHisConnection) {
    const char* wanted = std::getenv("ROUNDS");
    // Text that isn't a number gives 0 with atoi, and then no round is played.
    const int rounds = wanted ? std::atoi(wanted) : 3;
    const double begin = loop.time();
    // A fixed seed, so each run draws the same row of deeds and a failure can be repeated.
    std::mt19937 random{1};
    // Whether he has the table open, sitting or not. All begin outside, so the first round lets
    // everybody enter.
    std::array<bool, 3> isThere{};
    for (int round = 0; round < rounds && !HasFailure(); ++round) {
        std::vector<std::size_t> viewers;
        for (std::size_t i = 0; i < guests.size(); ++i) {
            // Kept from before the deed, because leaving and standing up change what isSitting
            // says.
            const bool wasSitting = isSitting(i);
            // Drawn for each guest even if it has no effect, so that the row of numbers doesn't
            // depend on where he is. 0 leaves, 1 stands up, 2 reconnects, and 3 to 5 let him sit
            // down if he doesn't sit.
            const unsigned deed = random() % 6;
            if (!isThere[i]) {
                tell(guests[i], "enter 900");
                isThere[i] = true;
            } else if (deed == 0) {
                tell(guests[i], "leave");
                isThere[i] = false;
            } else if (wasSitting && deed == 1) {
                tell(guests[i], "stand");
            } else if (wasSitting && deed == 2) {
                tell(guests[i], "reconnect");
            }
            // Only 0 and 1 take a sitting guest from his seat, and his camera must go dark within
            // a second. After a reconnect it may run on.
            if (wasSitting && deed < 2) {
                EXPECT_EQ(tell(guests[i], "dark"), "dark");
            }
            if (isThere[i] && !isSitting(i) && deed > 2) {
                // Refilled on the server and told to his program, so that chips lost in earlier
                // rounds can't keep him from buying in.
                guests[i].player->chips() = 1e6;
                server->tables->tellAccount(*guests[i].player);
                letSitDown(i);
            }
            if (isThere[i]) viewers.push_back(i);
        }
        // Lets some hands pass first, so the faces are checked after the table has moved on.
        tellAll("play");
        expectAllSeen(viewers);
    }
    if (wanted) std::cout << (loop.time() - begin) / 1000 << " seconds\n";
    for (const std::string& errors : tellAll("errors"))
        EXPECT_EQ(errors, "errors: ");
}

struct Filmed : market::Spender {
    // Signs in at once. What must hold from the start, such as a Flavour, has to be set before the
    // object is made.
    Filmed() { signIn(); }
    // Only taps the chair. Who is refused never gets to the buy-in, so those tests call this and
    // not sitDown.
    void takeChair() {
        if (!waitFor([this] { return chair(); })) throw failure("No chair is free");
        tap(*chair());
    }
    void sitDown() {
        takeChair();
        tap(keys::BUY_IN);
    }
    bool isSitting() { return table() && table()->seatOf(player()) >= 0; }
    // The player's own face, at his seat.
    bool isSeen() {
        // Compares his index in the game's model with that of the seat on the screen. The cast
        // fails where the seat shows an avatar without video, and without a picture the avatar
        // counts as empty.
        const auto open = get<game::CurrentGame>()->get();
        const auto me = open && open->isGameValid() ? open->mePokerPlayer() : nullptr;
        return me && std::ranges::any_of(all<game::PlaceView>(stage()), [&](const game::PlaceView* seat) {
                   const auto* avatar = dynamic_cast<const profile::VideoAvatar*>(&seat->avatar());
                   return seat->index() == me->index() && avatar && avatar->snapShot();
               });
    }
    // Returns references, not bare pointers, because pointAtFace lets time pass between one face
    // and the next, and the table may change meanwhile.
    std::vector<Ref<profile::VideoAvatar>> faces() {
        auto live = seen<profile::VideoAvatar>(stage());
        std::erase_if(live, [](const auto& avatar) { return !avatar->snapShot(); });
        return live;
    }
    bool areAllSeen() { return table() && std::ssize(faces()) == table()->table().playerCount(); }
    // Somebody else's face, with the menu round it.
    void pointAtFace() {
        // Tries face after face, a second each, until the button to report appears. A face that
        // doesn't offer it just costs that second.
        const auto isOpen = [this] {
            return std::ranges::any_of(faces(), [this](const auto& face) {
                pointAt(*face);
                return waitFor([this] { return find(REPORT); }, 1);
            });
        };
        if (!waitFor(isOpen)) throw failure("Nobody's face shows");
    }
    void reportFace() {
        pointAtFace();
        tap(REPORT);
        await("popups.claimVideo.claimButton");
        // Taken before the tap, as the window and its data may be gone afterwards.
        const Bitmap seen = all<video::PopupClaimVideo>(stage()).at(0)->data.picture;
        savePicture("report");
        // The number so far, so that a second report in the same test isn't satisfied by the
        // first.
        const std::size_t before = server->complaints.size();
        tap("popups.claimVideo.claimButton");
        ASSERT_TRUE(waitFor([&] { return server->complaints.size() > before; }, 10));
        // PNG loses nothing, so the picture that arrives must match the one shown pixel by pixel.
        EXPECT_EQ(fromPng(server->complaints.back(), 1e6).pixels, seen.pixels);
    }
    // Does what has the open table built anew.
    void rebuild(const std::function<void()>& act) {
        const auto current = get<game::CurrentGame>();
        // Holding the old game keeps its address from being used again, so that the comparison
        // can't take a new game for the old one. In between there may be none at all; that is why
        // the drawer must be there too.
        const Ref<game::PokerGameModel> before = current->get();
        act();
        ASSERT_TRUE(waitFor([&] { return current->get() != before && find(keys::DRAWER); }));
    }

    static constexpr const char* REPORT = "style_button_user_claim";
};

// Of editions 3 and 4: in the preview of a table.
constexpr const char* CHAIR_IN_LOBBY = "theme_style_name_lobby_place";

TEST(WebCams, aFaceInTheLobbyLeadsToItsTable) {
    Camera::all() = {make<TestCamera>(std::uint8_t{1})};
    Filmed game;
    game.player().chips() = 1e9; // for whatever table that will be
    game.server->tables->tellAccount(game.player());
    game.tap(game.await<lobby::LobbyWebCamButton>());
    const auto faces = [&] {
        std::vector<lobby::LobbyWebCamItemRenderer*> live;
        for (auto* tile : game.all<lobby::LobbyWebCamItemRenderer>(game.stage())) {
            if (tile->avatar().snapShot()) live.push_back(tile);
        }
        return live;
    };
    // At least five live faces, so that the third, at(2), surely exists.
    ASSERT_TRUE(game.waitFor([&] { return faces().size() >= 5; }));
    game.savePicture("faces-lobby");
    // Asked before the tap, which leaves the lobby. It says at which table the face sits, to be
    // compared with the one that opens.
    const auto seen =
        game.get<video::LobbyVideoService>()->getStreamAdditionalDataByName(faces().at(2)->item());
    game.tap(*faces().at(2));
    const auto current = game.get<game::CurrentGame>();
    ASSERT_TRUE(game.waitFor([&] { return current->get() && game.chair(); }));
    EXPECT_EQ(current->get()->table().id(), seen->tableId);

    game.sitDown();
    EXPECT_TRUE(game.waitFor([] { return Camera::all().at(0)->isFilming(); }));
    EXPECT_TRUE(game.waitFor([&] { return game.areAllSeen(); }));
    game.savePicture("faces-table");
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

// Another program may have it, or it gets stuck.
struct FaultyCamera final : Camera {
    FaultyCamera() {
        // Ticks from start to stop, but shows a frame only while works is set. So the camera can
        // run and yet deliver nothing, and the test can switch that in the middle of a game.
        timer->ticked.add(bind(this, [this] {
            if (works) show(Frame(WIDTH, HEIGHT));
        }));
    }
    Text name() const override { return "Faulty"; }
    Text position() const override { return "front"; }
    void start() override { timer->start(); }
    void stop() override { timer->stop(); }
    Ref<Timer> timer = make<Timer>(1000.0 / FPS);
    bool works = false;
};

// Put into Camera::permission(), it makes the program find the camera forbidden. A plain
// Permission takes that back.
struct Refusal final : Permission {
    Text status() const override { return "denied"; }
};

TEST(WebCams, whoHasTroubleWithHisCameraIsTold) {
    Filmed game;
    game.get<EventDispatcher>()->raise(table::EnterGameEvent::ENTER_GAME,
                                       table::EnterGameTablePayload::withTableID(3));
    game.await(keys::DRAWER);
    // He must be told the reason after tapping the chair, and must not have got a seat by then.
    const auto expectRefusal = [&](const char* reason) {
        game.takeChair();
        game.await(reason, 10);
        EXPECT_FALSE(game.isSitting()) << reason;
    };
    expectRefusal("Errors.errorMsgNoWebCamera");

    const auto camera = make<FaultyCamera>();
    Camera::all() = {camera};
    Camera::permission() = make<Refusal>();
    expectRefusal("Errors.errorCameraPermission");
    {
        // Lives to the end of the block, so only this part runs as on that system. There a window
        // with a button comes up instead of the passing words, and must be tapped away.
        const Platform phone(Platform::IOS);
        expectRefusal("popups.cameraPermNeed.okButton");
        game.savePicture("camera-permission");
        game.tap("popups.cameraPermNeed.okButton");
    }
    // The next check waits for the same words. If they were still on the screen, it would pass
    // without a new refusal.
    game.pass(6); // the first one's words are gone
    {
        const Platform phone(Platform::ANDROID);
        expectRefusal("Errors.errorCameraPermission");
    }

    // Refused once he sits.
    Camera::permission() = make<Permission>();
    game.sitDown();
    // Makes sure that he has the seat before the permission is taken away, or the loss below would
    // prove nothing.
    ASSERT_TRUE(game.waitFor([&] { return game.isSitting(); }));
    Camera::permission() = make<Refusal>();
    game.await("Errors.errorCameraPermission", 10);
    EXPECT_TRUE(game.waitFor([&] { return !game.isSitting(); }));

    // Who isn't seen loses his seat when the hand ends.
    Camera::permission() = make<Permission>();
    // Used while the camera runs but shows nothing. The seat and the camera both have to be given
    // up, after he has been told.
    const auto expectLoss = [&] {
        game.await("Errors.errorCameraBusy");
        EXPECT_TRUE(game.waitFor([&] { return !game.isSitting() && !camera->isFilming(); }));
    };
    game.sitDown();
    expectLoss();
    const auto isSeen = [&] { return game.isSeen() && camera->isFilming(); };
    camera->works = true;
    game.sitDown();
    EXPECT_TRUE(game.waitFor(isSeen));

    game.turnWindow(SDL_WINDOWEVENT_MINIMIZED);
    // The wait is meant to run out: for five seconds the camera must not film while the window is
    // hidden.
    EXPECT_FALSE(game.waitFor([&] { return camera->isFilming(); }, 5));
    game.turnWindow(SDL_WINDOWEVENT_RESTORED);
    EXPECT_TRUE(game.waitFor(isSeen));

    camera->works = false;
    expectLoss();

    camera->works = true;
    game.sitDown();
    ASSERT_TRUE(game.waitFor(isSeen));
    // The permission goes just before the connection is lost, so the newly built table meets a
    // refusal where it would have gone on filming.
    game.rebuild([&] {
        Camera::permission() = make<Refusal>();
        game.get<EventDispatcher>()->raise(connection::ServerEvent::INVALID_SESSION);
    });
    EXPECT_TRUE(game.waitFor([&] { return !game.isSitting() && !camera->isFilming(); }));
    expectRefusal("Errors.errorCameraPermission");
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

TEST(WebCams, aNewVIPSeesAndIsSeenAsBefore) {
    const Flavour flavour(3);
    const auto camera = make<TestCamera>(std::uint8_t{1});
    Camera::all() = {camera};
    Filmed game;
    // Reports from the preview in the lobby first, before he has a seat, and again at the end from
    // the table.
    game.reportFace();
    game.tap(CHAIR_IN_LOBBY);
    game.tap(keys::BUY_IN);
    ASSERT_TRUE(game.waitFor([&] { return game.isSeen() && game.areAllSeen(); }));

    game.player().balances[market::COINS] = 1000;
    game.server->tables->tellAccount(game.player());
    game.pointAtFace();
    while (game.all<TabBar>(game.stage()).empty()) { // without respects the market opens
        game.tap("style_button_user_respect");
        game.pass(1);
    }
    game.openPage(3);
    // Buying the status has the open table built anew. The purchase is confirmed by the changed
    // vipEnd on the server, and the windows are closed while rebuild still waits for the new
    // table.
    game.rebuild([&] {
        game.expectChange([&] { game.tapGreenButton(); }, [&] { return game.player().vipEnd; });
        game.closeWindows();
    });
    // The new table must take up both directions again: his own camera and the pictures of all
    // others.
    EXPECT_TRUE(game.waitFor([&] { return game.isSeen() && camera->isFilming() && game.areAllSeen(); }));
    game.savePicture("faces-vip");
    game.reportFace();
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

TEST(WebCams, whoIsWarnedOrBannedLosesHisSeatUntilHeIsAllowedBack) {
    const Flavour flavour(4);
    const auto camera = make<TestCamera>(std::uint8_t{1});
    Camera::all() = {camera};
    Filmed game;
    // Goes on to the next table in the preview until one shows a face within five seconds.
    while (!game.waitFor([&] { return !game.faces().empty(); }, 5))
        game.tap("theme_style_name_lobby_game_right_button");
    game.reportFace();
    game.tap(CHAIR_IN_LOBBY);
    game.tap(keys::BUY_IN);

    const auto expectSeen = [&] {
        ASSERT_TRUE(game.waitFor([&] { return game.isSeen() && camera->isFilming(); }));
    };
    // The reason is both the key of the words to wait for and the name of the picture. It holds as
    // well for somebody who never got the seat, as after the second try below.
    const auto expectLoss = [&](const char* reason) {
        game.await(reason, 5);
        EXPECT_TRUE(game.waitFor([&] { return !game.isSitting() && !camera->isFilming(); }, 5));
        game.savePicture(reason);
    };
    expectSeen();
    game.moderate("video", {{"do", "warn"}});
    expectLoss("prompt.videoBan.warningBannedForVideoBoard1");
    // A warning costs him the seat but doesn't bar him, so he can sit down again at once.
    game.sitDown();
    expectSeen();
    game.moderate("video", {{"do", "ban"}, {"reason", "porn"}});
    expectLoss("prompt.videoBan.reasonBannedForVideoBoard");
    game.pass(6); // nothing of it shows any more
    // Tries the chair under the ban. The pause before it makes sure that the words found now are
    // new ones.
    game.takeChair();
    expectLoss("prompt.videoBan.reasonBannedForVideoBoard");

    game.rebuild([&] {
        game.get<EventDispatcher>()->raise(connection::ServerEvent::INVALID_SESSION);
        const auto line = game.get<connection::ConnectionService>();
        // The ban is lifted only once the line is down, so no message can tell him. He has to
        // learn it when he connects again, and the chair must then be open to him.
        EXPECT_TRUE(game.waitFor([&] { return !line->isConnected(); }));
        game.moderate("video", {{"do", "unban"}});
    });
    game.sitDown();
    expectSeen();
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

} // namespace
