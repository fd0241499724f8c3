#include <benchmark/benchmark.h>
#include <simdjson.h>

#include <string>

#include "kernel/Number.h"
#include "kernel/Record.h"

namespace poker {
namespace {

struct CardContract {
    Text values;
    std::uint32_t count = 0;
    RECORD_FIELDS(CardContract, values, count)
};

struct PokerPlayerContract {
    Text guid;
    std::uint32_t gameTableId = 0;
    double balance = 0;
    std::uint32_t action = 0;
    std::uint32_t status = 0;
    double bet = 0;
    std::uint32_t index = 0;
    Maybe<CardContract> playerCards;
    RECORD_FIELDS(PokerPlayerContract, guid, gameTableId, balance, action, status, bet, index, playerCards)
};

struct PokerPlayersContract {
    List<Maybe<PokerPlayerContract>> players;
    RECORD_FIELDS(PokerPlayersContract, players)
};

std::string ninePlayers() {
    std::string text = R"({"players":[)";
    for (int i = 0; i < 9; ++i) {
        if (i > 0) text += ',';
        text += R"({"guid":"7f3c1a52-90be-4d1e-8c)" + std::to_string(100000 + i) +
                R"(","gameTableId":10452,"balance":)" + std::to_string(15250 + i * 777) +
                R"(,"action":7,"status":4,"bet":)" + std::to_string(50 * i) + R"(,"index":)" +
                std::to_string(i) + R"(,"playerCards":{"values":"","count":2}})";
    }
    return text + "]}";
}

void readNinePlayers(benchmark::State& state) {
    const std::string text = ninePlayers();
    for (auto _ : state) {
        auto answer = fromJson<PokerPlayersContract>(std::string_view(text));
        benchmark::DoNotOptimize(answer);
    }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * text.size()));
}
BENCHMARK(readNinePlayers);

void bareParseOfNinePlayers(benchmark::State& state) {
    const std::string text = ninePlayers();
    simdjson::dom::parser parser;
    for (auto _ : state) {
        simdjson::dom::element answer = parser.parse(text);
        benchmark::DoNotOptimize(answer);
    }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * text.size()));
}
BENCHMARK(bareParseOfNinePlayers);

} // namespace
} // namespace poker
