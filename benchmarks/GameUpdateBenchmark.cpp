/*
 * Measures what the game model does with the server's pushes. One case gives the turn round a
 * table of nine, with or without parsing the text each time; the other plays a short hand of three
 * pushes, with or without the commands that show it, and also compares the memory before and
 * after. Both start from the same opened table, whose players must be set before a push refers to
 * their places.
 */
#include <benchmark/benchmark.h>

#include "AllocationCount.h"
#include "NinePlayers.h"
#include "Rounds.h"
#include "game/PokerGameModel.h"
#include "game/hand/HandEvents.h"
#include "support/TestPlayer.h"

namespace poker {
namespace {

// The game is created by the injector, so it gets its services from the test player. It is bound
// to the table first and given its players afterwards.
Ref<game::PokerGameModel> openTable(TestPlayer& test) {
    const auto table = make<table::TableModel>();
    table->init({.id = 5, .minBlind = 50, .pokerType = "HOLDEM", .gameType = "REGULAR", .placesCount = 9});
    const auto game = test.injector().create<game::PokerGameModel>();
    game->initGame(table);
    game->setPlayers(fromJson<table::PokerPlayersContract>(std::string_view(ninePlayers())).players);
    return game;
}

// The server's push that gives the turn to the next of nine players, from its text to the last event.
// Argument: whether the text is read each time.
void updateGame(benchmark::State& state) {
    TestPlayer test;
    test.logs->threshold = LogLevel::ERROR;
    const auto game = openTable(test);
    int turns = 0;
    // Counts the turns that reach a listener, which the check at the end relies on.
    game->players().activePlayerUpdated.add(unowned([&turns] { ++turns; }));

    std::vector<std::string> texts;
    std::vector<table::GameContractWrapper> records;
    for (int i = 0; i < 9; ++i) {
        // The nine texts differ in activeIndex alone, from 0 to 8, so each push in the cycle moves
        // the turn.
        texts.push_back(
            R"({"game":{"id":7,"gameTableId":5,"gameType":"REGULAR","cards":"12,25,3","activeIndex":)" +
            std::to_string(i) +
            R"(,"currentRound":"FLOP","biggestBet":400,"lastRaise":200,"startDate":"1797997977812","endDate":"",)"
            R"("dealerIndex":2,"pots":[{"id":1,"gameId":7,"amount":900,"playerIndexes":"0,1,2,3,4,5,6,7,8"}]}})");
        records.push_back(fromJson<table::GameContractWrapper>(std::string_view(texts.back())));
    }
    std::size_t i = 0;
    for (auto _ : state) {
        // With argument 0 the records parsed above are used again, and the time is that of the
        // model alone.
        if (state.range(0)) records[i] = fromJson<table::GameContractWrapper>(std::string_view(texts[i]));
        game->onGameUpdate(&records[i]);
        // After the ninth text comes the first: 8 + 1 leaves 0 when divided by 9.
        i = (i + 1) % texts.size();
    }
    if (turns < state.iterations()) state.SkipWithError("a turn was missed");
}
BENCHMARK(updateGame)->Arg(0)->Arg(1);

// Pushes that begin a hand, put the flop and end the hand: the time for each of them. Argument: whether the
// commands run that show it, or the model alone.
void showHand(benchmark::State& state) {
    TestPlayer test;
    test.logs->threshold = LogLevel::ERROR;
    const auto game = openTable(test);
    for (int i = 0; i < 9; ++i)
        game->addPlayerToPlace(game->players().getPlayerByIndex(i));
    // Mapped before the first hand, so that the hands played in advance run the commands too.
    if (state.range(0)) game::mapHandEvents(test.events());
    const table::GameContract start{.id = 7,
                                    .currentRound = "PRE_FLOP",
                                    .startDate = "1797997977812",
                                    .pots = std::vector<table::PotContract>(),
                                    .roundStart = true};
    // The pushes are built from one another, so the flop and the end carry the same id and start
    // date and belong to one hand.
    table::GameContract flop = start;
    flop.currentRound = "FLOP";
    flop.cards = "12,25,3";
    table::GameContract end = flop;
    end.roundStart = false;
    end.endDate = "1797997999999";
    const table::GameContractWrapper pushes[] = {{start}, {flop}, {end}};
    const auto dealt = fromJson<table::PokerPlayersContract>(std::string_view(ninePlayers())).players;
    const auto playHand = [&] {
        // Deals the players anew, so that each hand begins from the same state.
        game->setPlayers(dealt);
        for (const auto& push : pushes)
            game->onGameUpdate(&push);
    };
    // Hands played in advance, so that lasting allocations are made before the memory is first
    // measured.
    for (int i = 0; i < 100; ++i)
        playHand();
    const std::size_t before = bytesAtRest(test.loop);
    for (auto _ : state)
        playHand();
    const std::size_t after = bytesAtRest(test.loop);
    state.counters["bytes more"] = static_cast<double>(after) - static_cast<double>(before);
    // Three pushes per iteration, inverted from a rate to a time: a hand of 30 µs shows as 10 µs
    // for each.
    state.counters["each"] =
        benchmark::Counter(3, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(showHand)->Arg(0)->Arg(1)->Iterations(rounds(1000));

} // namespace
} // namespace poker
