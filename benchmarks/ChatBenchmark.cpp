/*
 * Measures the chat from a pushed line to the vertices of its picture: scrolling, the arrival of a
 * line, the opening of a long private conversation, and the memory held while people talk. The
 * scenarios share a fixture that joins table 7, feeds lines through the played chat server and
 * draws by validating the display tree before the painter collects it. Where an answer or a
 * movement is needed, the test loop has to run before the next draw.
 */
#include <benchmark/benchmark.h>

#include "AllocationCount.h"
#include "OpenWindows.h"
#include "Rounds.h"
#include "chat/GameChatService.h"
#include "chat/PrivateChatService.h"
#include "chat/view/ChatView.h"
#include "chat/view/PrivateChatView.h"
#include "inbox/Informers.h"
#include "player/user/UserService.h"
#include "support/ChatLine.h"

namespace poker {
namespace {

std::string line(int number, int player) {
    const std::string id = std::to_string(number);
    return chatLine(id, "What a lovely river that was (rose) " + id, "user" + std::to_string(player), "me");
}

// The inbox of a table where people talk.
struct OpenChat : OpenWindows {
    OpenChat() { enter(); }
    void enter() {
        table->init(7);
        table->subscribe(7);
    }
    void say(int number, int player) { test.chat.push(2, line(number, player), "chat_board_7"); }
    void open(const char* page) {
        popups->showPopup<inbox::PopupOnGameInformerView>(popup::InboxOpening{.openPage = page});
        draw();
    }
    void draw() {
        ValidationQueue::get().validateAll();
        painter.collect(*stage);
    }

    // Initialized before the constructor's body runs, which is why enter() can use it there.
    Ref<chat::GameChatService> table = test.get<chat::GameChatService>();
};

// 1,000 lines on their way, per frame.
void scrollingChat(benchmark::State& state) {
    OpenChat chat;
    for (int i = 0; i < 1000; ++i)
        chat.say(i, i % 50);
    chat.open(chat::ChatView::CAPTION);
    chat::MessageList& list = present<chat::ChatView>(*chat.stage).at(0)->messages();
    double position = 0;
    for (auto _ : state) {
        // Moves 5 further with each frame and wraps at the end: with a way of 100, position 98
        // goes on at 3.
        position = std::fmod(position + 5, list.maxVerticalScrollPosition());
        list.scrollTo(0, position);
        chat.draw();
    }
    state.counters["way"] = list.maxVerticalScrollPosition();
}
BENCHMARK(scrollingChat)->Unit(benchmark::kMicrosecond);

// From the push to the picture that shows it, under 1,000 others.
void lineToPicture(benchmark::State& state) {
    OpenChat chat;
    int number = 0;
    // These lines go in before the window opens and before timing starts. The number runs on, so
    // the first timed line is 1000.
    for (; number < 1000; ++number)
        chat.say(number, number % 50);
    chat.open(chat::ChatView::CAPTION);
    int frames = 0;
    for (auto _ : state) {
        chat.say(number, number % 50);
        // The bars make the search match a whole piece of text: "|1000|" isn't found in "|11000|".
        const std::string end = "|" + std::to_string(number++) + "|";
        do { // the list moves there
            chat.pass(16);
            chat.draw();
            ++frames;
        } while (seenTexts(*chat.stage).find(end) == std::string::npos);
        state.PauseTiming();
        // Time for the list to come to rest, so that one line's movement doesn't run into the next
        // measurement.
        chat.pass(600);
        state.ResumeTiming();
    }
    // Divided by the iterations: the average number of frames until a line is seen.
    state.counters["frames"] = benchmark::Counter(frames, benchmark::Counter::kAvgIterations);
}
BENCHMARK(lineToPicture)->Iterations(rounds(1000))->Unit(benchmark::kMicrosecond);

// A conversation of 1,000 lines, from the tap to its picture; 0: its answer is only read.
void conversationToPicture(benchmark::State& state) {
    OpenChat chat;
    std::string history;
    // The comma goes before each line but the first, which keeps the JSON array valid.
    for (int i = 0; i < 1000; ++i)
        history += (i ? "," : "") + line(i, 1);
    history = R"({"messages":[)" + history + "]}";
    const auto chats = chat.test.get<chat::PrivateChatService>();
    for (auto _ : state) {
        // With argument 0 the iteration ends here, so parsing alone is timed and can be taken off
        // the other result.
        if (state.range(0) == 0) {
            benchmark::DoNotOptimize(fromJson<chat::ChatMessagesContract>(history));
            continue;
        }
        state.PauseTiming();
        // Window and topics of the round before must go, or the conversation would already be
        // there. This is not timed.
        chat.popups->closeAll();
        chats->removeAllTopics();
        chats->createNewTopic(chat.test.get<player::UserService>()->getOrCreateUserBaseModel("user1"));
        state.ResumeTiming();
        chat.open(chat::PrivateChatView::CAPTION);
        // The answers are given in the order of the questions, first the users and then the
        // history, and the loop settles after each so that the next question can be asked.
        chat.test.chat.answer(R"({"users":[]})");
        chat.test.loop.settle();
        chat.test.chat.answer(history);
        chat.test.loop.settle();
        chat.draw();
        // Guards the result: a conversation that failed to load would otherwise pass for a very
        // fast one.
        if (present<chat::PrivateChatView>(*chat.stage).at(0)->messages().messages()->length() != 1000)
            return state.SkipWithError("the conversation doesn't show");
    }
}
BENCHMARK(conversationToPicture)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

// 1,000 players talk, and every hundred lines the table is left: it stays the same.
void memoryAfterLines(benchmark::State& state) {
    OpenChat chat;
    chat.open(chat::ChatView::CAPTION);
    int number = 0;
    for (auto _ : state) {
        chat.say(number, number % 1000);
        chat.draw();
        chat.pass(16);
        if (++number % 100 != 0) continue;
        chat.popups->closeAll();
        // The table is left before the users are cleared, so that those whom its chat alone held
        // can go too.
        chat.table->unSubscribe(7);
        chat.test.get<player::UserService>()->removeUnretainedUsers();
        // Taken while window and table are closed, once early and once late. Equal numbers mean
        // that nothing piles up; with fewer than 10,000 rounds the second is missing.
        if (number == 100 || number == 10'000)
            state.counters["MB after " + std::to_string(number)] = static_cast<double>(bytesInUse()) / 1e6;
        chat.enter();
        chat.open(chat::ChatView::CAPTION);
    }
}
BENCHMARK(memoryAfterLines)->Iterations(rounds(10'000))->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace poker
