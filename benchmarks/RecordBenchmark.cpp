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

void parseNinePlayers(benchmark::State& state) {
    const std::string text = ninePlayers();
    for (auto _ : state) {
        Json answer = parseJson(text);
        benchmark::DoNotOptimize(answer);
    }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * text.size()));
}
BENCHMARK(parseNinePlayers);

void parseManyMembers(benchmark::State& state) {
    Json::Object members;
    for (int i = 0; i < state.range(0); ++i)
        members.emplace_back("player" + std::to_string(i), i);
    const std::string text = toJson(Json(members));
    for (auto _ : state) {
        Json answer = parseJson(text);
        benchmark::DoNotOptimize(answer);
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(parseManyMembers)->Arg(4)->Arg(40)->Arg(41)->Arg(40'000);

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
