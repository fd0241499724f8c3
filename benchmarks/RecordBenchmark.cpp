#include <benchmark/benchmark.h>
#include <simdjson.h>

#include <string>

#include "NinePlayers.h"

namespace poker {
namespace {

void readNinePlayers(benchmark::State& state) {
    const std::string text = ninePlayers();
    for (auto _ : state) {
        auto answer = fromJson<table::PokerPlayersContract>(std::string_view(text));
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
