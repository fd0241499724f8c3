#include <gtest/gtest.h>

#include <optional>
#include <random>
#include <sstream>

#include "Chat.h"
#include "chat/ChatEvent.h"
#include "chat/PrivateChatService.h"
#include "chat/view/ChatView.h"
#include "chat/view/PrivateChatView.h"
#include "connection/ServerEvent.h"
#include "foundation/events/ApplicationEvent.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "kit/TextInput.h"
#include "player/user/UserService.h"
#include "popup/PopupManager.h"
#include "popup/Windows.h"
#include "support/Company.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "tables/CashDealer.h"

using namespace poker;

namespace {

constexpr std::array TABLES{900, 901};

// Somebody who goes, writes and reads where he is told. He answers with the ids of the lines that show.
class Talker {
public:
    explicit Talker(PlayedProgram& game) : game_(game) {}
    static std::string obey(PlayedProgram& game, const std::string& order) {
        std::istringstream words(order);
        std::string what, whom, text;
        words >> what >> whom >> text;
        Talker talker(game);
        if (what == "enter") return talker.enter(std::stoi(whom));
        if (what == "reconnect") return talker.reconnect();
        if (what == "close") return talker.closeWindows();
        if (what == "read") return linesOf(talker.openPrivate(whom).messages());
        if (what == "whisper") return talker.write(talker.openPrivate(whom), text);
        if (what == "listen") return linesOf(talker.openTable().messages());
        if (what == "say") return talker.write(talker.openTable(), whom);
        if (what == "marks") return talker.marks();
        throw Error("Nobody knows how");
    }

private:
    std::string enter(int table) {
        bus_->raise(table::EnterGameEvent::ENTER_GAME, table::EnterGameTablePayload::withTableID(table));
        await([&] { return isAtTable() && game()->table().id() == table; }, "No table");
        return "done";
    }
    std::string reconnect() {
        bool isBack = false;
        const auto coming =
            bus_->listen(foundation::ApplicationEvent::RECONNECT_COMPLETE, unowned([&] { isBack = true; }));
        const Ref<game::PokerGameModel> old = game();
        bus_->raise(connection::ServerEvent::INVALID_SESSION);
        await([&] { return isBack && game() != old && isAtTable(); }, "He doesn't come back");
        coming->remove();
        return "done";
    }
    std::string closeWindows() {
        while (game_.get<popup::PopupManager>()->popupsCount() > 0)
            game_.pressKey(SDLK_ESCAPE);
        return "done";
    }
    chat::PrivateChatView& openPrivate(const Text& whom) {
        bus_->raise(chat::ChatEvent::OPEN_PRIVATE_CHAT_POPUP,
                    game_.get<player::UserService>()->getOrCreateUserBaseModel(whom));
        chat::PrivateChatView* view = nullptr;
        const auto isOpen = [&] {
            view = firstSeen<chat::PrivateChatView>(game_.stage()).get();
            if (!view || view->isTopicLoading() || view->topics().selectedIndex() < 0) return false;
            return view->topics().selectedItem().get<Ref<chat::PrivateTopic>>()->globalUserId() == whom;
        };
        await(isOpen, "No conversation");
        return *view;
    }
    chat::ChatView& openTable() {
        game_.get<popup::Window<popup::InboxOpening>>()->open({.openPage = chat::ChatView::CAPTION});
        chat::ChatView* view = nullptr;
        await([&] { return (view = firstSeen<chat::ChatView>(game_.stage()).get()) != nullptr; }, "No chat");
        return *view;
    }
    // The broker takes its time to let him listen: he says it until he hears himself.
    template <class Page>
    std::string write(Page& page, const std::string& text) {
        for (int tries = 0; tries < 5; ++tries) {
            game_.tap(game_.await<TextInput>());
            game_.type(text);
            game_.pressKey(SDLK_RETURN);
            if (game_.waitFor([&] { return hasHeard(page.messages(), text); }, 5)) return "done";
        }
        throw game_.failure("He doesn't hear himself");
    }
    static bool hasHeard(const chat::MessageList& list, const std::string& text) {
        return list.messages()->indexOf([&](const auto& line) { return line->message() == text; }) >= 0;
    }
    static std::string linesOf(const chat::MessageList& list) {
        std::string ids = "lines: "; // a message is never empty
        for (std::size_t i = 0; i < list.messages()->length(); ++i)
            ids += list.messages()->at(i)->id() + " ";
        return ids;
    }
    // With whom there is something unread.
    std::string marks() {
        std::string ids = "marks: ";
        for (const auto& topic : game_.get<chat::PrivateChatService>()->topics())
            if (topic->unreadMessageCount() > 0) ids += topic->globalUserId() + " ";
        return ids;
    }

    Ref<game::PokerGameModel> game() { return game_.get<game::CurrentGame>()->get(); }
    bool isAtTable() { return game() && game_.find(keys::DRAWER); }
    void await(const std::function<bool()>& condition, const char* otherwise) {
        if (!game_.waitFor(condition)) throw game_.failure(otherwise);
    }

    PlayedProgram& game_;
    Ref<EventDispatcher> bus_ = game_.get<EventDispatcher>();
};

struct Talk : testing::Test, Company {
    Talk() : Company(&Talker::obey) {
        const server::Stakes stakes{false, 50};
        for (const int id : TABLES)
            server->tables->openTable({.id = id,
                                       .name = "Talk",
                                       .stakes = stakes,
                                       .buyIn = server::CashTable::smallestBuyIn(stakes)},
                                      0);
        for (std::size_t i = 0; i < guests.size(); ++i) {
            guests[i].player->balances[5] = 100'000; // messages
            enter(i, TABLES[0]);
        }
    }

    void TearDown() override {
        if (HasFailure()) std::cout << history;
    }

    // What one of them knows of the talk.
    struct Knowledge {
        int table = 0;
        std::string firstHeard;                                           // since he came
        int reads = -1;                                                   // whose conversation shows
        std::array<std::optional<bool>, 3> isMarked{false, false, false}; // none: who was quicker decides
    };
    std::array<Knowledge, 3> knowledge;

    const std::string& idOf(std::size_t guest) { return guests[guest].player->globalUserId; }
    void enter(std::size_t guest, int table) {
        tell(guests[guest], "enter " + std::to_string(table));
        knowledge[guest].table = table;
    }

    // All three do something at once.
    void playRound() {
        enum Deed { WHISPER, SAY, LISTEN, CLOSE, MOVE, RECONNECT, DEEDS };
        const auto before = knowledge;
        std::array<std::string, 3> orders;
        std::array<int, 3> deeds{}, partners{};
        for (std::size_t i = 0; i < 3; ++i) {
            Knowledge& guest = knowledge[i];
            const unsigned chance = random() % 12;
            const int deed = deeds[i] = chance < 5   ? WHISPER
                                        : chance < 7 ? SAY
                                                     : static_cast<int>(chance - 5);
            const std::size_t partner = (i + 1 + random() % 2) % 3;
            partners[i] = static_cast<int>(partner);
            const std::string text = std::to_string(++said);
            if (deed == WHISPER) orders[i] = "whisper " + idOf(partner) + " " + text;
            if (deed == SAY) orders[i] = "say " + text;
            if (deed == LISTEN) orders[i] = "listen";
            if (deed == CLOSE) orders[i] = "close";
            if (deed == MOVE) {
                guest.table = guest.table == TABLES[0] ? TABLES[1] : TABLES[0];
                orders[i] = "enter " + std::to_string(guest.table);
            }
            if (deed >= RECONNECT) orders[i] = "reconnect";
            if (deed >= MOVE) guest.firstHeard.clear();
            guest.reads = deed == WHISPER ? static_cast<int>(partner) : -1;
            if (deed == WHISPER) guest.isMarked[partner] = false;
            if (deed >= RECONNECT) guest.isMarked = {false, false, false};
        }
        for (std::size_t i = 0; i < 3; ++i) {
            for (std::size_t from = 0; from < 3; ++from) {
                if (deeds[from] != WHISPER || partners[from] != static_cast<int>(i)) continue;
                if (knowledge[i].reads == static_cast<int>(from)) continue;
                const bool isSure = before[i].reads != static_cast<int>(from) && deeds[i] < RECONNECT;
                auto& mark = knowledge[i].isMarked[from];
                mark = isSure || mark == true ? std::optional(true) : std::nullopt;
            }
        }
        history += orders[0] + ", " + orders[1] + ", " + orders[2] + "\n";
        tellEach(orders);
    }

    void expectMarks(std::size_t guest) {
        std::string seen;
        const auto isRight = [&] {
            seen = tell(guests[guest], "marks");
            for (std::size_t other = 0; other < 3; ++other) {
                const auto& mark = knowledge[guest].isMarked[other];
                if (mark && *mark != (seen.find(idOf(other)) != std::string::npos)) return false;
            }
            return true;
        };
        EXPECT_TRUE(waitFor(isRight, 5)) << guest << " sees " << seen;
    }
    std::string look(std::size_t guest, const std::string& order) {
        history += std::to_string(guest) + ": " + order + "\n";
        const std::string answer = tell(guests[guest], order);
        return answer.substr(answer.find(' ') + 1);
    }
    template <class Lines>
    static std::string idsOf(const Lines& lines) {
        std::string ids;
        for (const auto& line : lines)
            ids += line.id + " ";
        return ids;
    }
    void expectConversation(std::size_t guest, std::size_t other) {
        std::string seen, truth;
        const auto isRight = [&] {
            seen = look(guest, "read " + idOf(other));
            return seen ==
                   (truth = idsOf(server->chat->saidBetween(*guests[guest].player, *guests[other].player)));
        };
        EXPECT_TRUE(waitFor(isRight, 5)) << guest << " with " << other << ": " << seen << "\nfor " << truth;
        knowledge[guest].reads = static_cast<int>(other);
        knowledge[guest].isMarked[other] = false;
    }
    // Since he has come, without a gap.
    void expectTable(std::size_t guest) {
        Knowledge& known = knowledge[guest];
        std::string seen, truth;
        look(guest, "say " + std::to_string(++said));
        const auto isRight = [&] {
            seen = look(guest, "listen");
            truth = idsOf(server->chat->saidAt(known.table));
            return !seen.empty() && truth.ends_with(seen) && seen.starts_with(known.firstHeard);
        };
        EXPECT_TRUE(waitFor(isRight, 5)) << guest << " at " << known.table << " since " << known.firstHeard
                                         << ": " << seen << "\nfor " << truth;
        known.firstHeard = seen.substr(0, seen.find(' ') + 1);
        known.reads = -1;
    }

    std::mt19937 random{1};
    int said = 0;
    std::string history; // what they were told
};

// ROUNDS=900 makes it ten minutes.
TEST_F(Talk, losesNothingWhileWindowsTablesAndConnectionsComeAndGo) {
    const char* wanted = std::getenv("ROUNDS");
    const int rounds = wanted ? std::atoi(wanted) : 8;
    const double begin = loop.time();
    for (int round = 0; round < rounds && !HasFailure(); ++round) {
        playRound();
        const std::size_t guest = random() % 3;
        expectMarks(guest);
        if (random() % 2)
            expectConversation(guest, (guest + 1 + random() % 2) % 3);
        else
            expectTable(guest);
    }
    for (std::size_t guest = 0; guest < 3; ++guest) {
        expectMarks(guest);
        expectTable(guest);
        expectConversation(guest, (guest + 1) % 3);
        expectConversation(guest, (guest + 2) % 3);
        expectMarks(guest);
    }
    if (wanted) std::cout << (loop.time() - begin) / 1000 << " seconds\n";
    for (const std::string& errors : tellAll("errors"))
        EXPECT_EQ(errors, "errors: ");
}

} // namespace
