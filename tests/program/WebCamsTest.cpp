#include <gtest/gtest.h>

#include <sstream>

#include "camera/TestCamera.h"
#include "connection/ServerEvent.h"
#include "foundation/events/ApplicationEvent.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "game/view/TableView.h"
#include "profile/VideoAvatar.h"
#include "social/SocialEvent.h"
#include "support/Company.h"
#include "support/TestMark.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "table/GameEvent.h"
#include "tables/CashDealer.h"

using namespace poker;

namespace {

// Somebody with a camera of his own, who goes where he is told, and says whom he sees.
std::string obey(PlayedProgram& game, const std::string& order) {
    std::istringstream words(order);
    std::string what;
    int number = 0;
    words >> what >> number;
    const auto bus = game.get<EventDispatcher>();
    const auto table = [&] { return game.get<game::CurrentGame>()->get(); };
    const auto isFilming = [] { return Camera::all().at(0)->isFilming(); };
    if (what == "film") {
        Camera::all() = {make<TestCamera>(static_cast<std::uint8_t>(number))};
        game.clock->speed = 1;
    } else if (what == "enter") {
        bus->raise(table::EnterGameEvent::ENTER_GAME, table::EnterGameTablePayload::withTableID(number));
        if (!game.waitFor([&] { return table() && game.find(keys::DRAWER); })) throw game.failure("No table");
    } else if (what == "sit") {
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
    } else if (what == "dark") { // within a second
        return game.waitFor([&] { return !isFilming(); }, 1) ? "dark" : "films";
    } else if (what == "time") {
        return std::to_string(game.clock->wallTime());
    } else if (what == "look") { // the cameras by seat, and when they took the picture
        std::string seen = "cameras: ";
        for (profile::VideoAvatar* avatar : game.all<profile::VideoAvatar>(game.stage())) {
            const auto picture = avatar->snapShot();
            const auto mark = picture ? readTestMark(*picture) : std::nullopt;
            const game::PlaceView* seat = nullptr;
            for (DisplayObject* outer = avatar; outer && !seat; outer = outer->parent())
                seat = dynamic_cast<game::PlaceView*>(outer);
            const bool isGuest = mark && mark->owner >= 1 && mark->owner <= 3; // and no computer player
            if (isGuest && seat)
                seen += std::to_string(seat->index()) + " " + std::to_string(mark->owner) + " " +
                        std::to_string(mark->time) + " ";
        }
        return seen;
    }
    return "done";
}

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

    struct Sight {
        int camera = 0;
        double age = 0; // by its owner's clock
    };
    // By seat.
    std::map<int, Sight> seenBy(const Guest& viewer) {
        std::istringstream words(ask(viewer, "look").substr(9));
        std::map<int, Sight> seen;
        for (int seat = 0, camera = 0, time = 0; words >> seat >> camera >> time;) {
            const double now = std::stod(ask(guests.at(static_cast<std::size_t>(camera - 1)), "time"));
            const TestCamera::Mark mark{static_cast<std::uint8_t>(camera), static_cast<std::uint16_t>(time)};
            seen[seat] = {camera, ageOf(mark, now)};
        }
        return seen;
    }
    // Whose cameras everybody should see: those of the guests who sit there.
    std::map<int, int> sitting() const {
        std::map<int, int> seats;
        for (std::size_t i = 0; i < guests.size(); ++i) {
            const int seat = dealer->seatOf(*guests[i].player);
            if (seat >= 0 && !dealer->table().seat(seat).isReserved) seats[seat] = static_cast<int>(i + 1);
        }
        return seats;
    }
    void expectAllSeen(const std::vector<std::size_t>& viewers) {
        for (const std::size_t viewer : viewers) {
            std::map<int, int> cameras;
            const auto isRight = [&] {
                cameras.clear();
                bool isNew = true;
                for (const auto& [seat, sight] : seenBy(guests[viewer])) {
                    cameras[seat] = sight.camera;
                    isNew = isNew && sight.age < 1000;
                }
                return isNew && cameras == sitting();
            };
            EXPECT_TRUE(waitFor(isRight, 60)) << "guest " << viewer + 1 << " sees " << cameras.size();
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
    expectAllSeen({0, 1});
    tell(guests[0], "sit");
    tell(guests[1], "reconnect");
    ASSERT_TRUE(waitFor([&] { return sitting().size() == 3; }, 60));
    expectAllSeen({0, 1, 2});

    tell(guests[1], "leave");
    EXPECT_EQ(tell(guests[1], "dark"), "dark");
    tell(guests[2], "logout");
    EXPECT_EQ(tell(guests[2], "dark"), "dark");
    expectAllSeen({0});
    for (const std::string& errors : tellAll("errors"))
        EXPECT_EQ(errors, "errors: ");
}

} // namespace
