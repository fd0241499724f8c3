/*
 * Measures what a log line costs: the redaction of a short line and of a long one, and the whole
 * way from a logger call through its targets. The redaction runs with two hidden values
 * registered, as it would in a session.
 */
#include <benchmark/benchmark.h>

#include "foundation/logging/ApplicationLogManager.h"
#include "foundation/logging/LineTargets.h"
#include "foundation/logging/Redaction.h"
#include "kernel/Loop.h"

namespace poker::foundation {
namespace {

void redactText(benchmark::State& state, const std::string& text) {
    // Neither value occurs in the texts measured here, so for these two it is the search that is
    // timed and not a replacement.
    hideInLogs("session id", "5f0c1d2e-7788-4a31-9d0e-6b1f2c3d4e5f");
    hideInLogs("magic id", "c0ffee00c0ffee00");
    for (auto _ : state)
        benchmark::DoNotOptimize(redacted(text));
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * text.size()));
}

void redactACommonLine(benchmark::State& state) {
    redactText(state, "15234 INFO [SettingsManager] Setting sound_on value false is not changed");
}
BENCHMARK(redactACommonLine);

void redactTheBodyOfATablePush(benchmark::State& state) {
    std::string body = R"({"players":[)";
    for (int i = 0; i < 9; ++i) {
        body += R"({"guid":"7f3c1a52-90be-4d1e-8c","gameTableId":10452,"balance":15250,"action":3,)"
                R"("status":1,"bet":250,"index":4,"playerCards":{"values":"23,41","count":2}},)";
    }
    // Each player ends with a comma, so a null closes the array and keeps the JSON valid.
    redactText(state, body + "null]}");
}
BENCHMARK(redactTheBodyOfATablePush);

void logALine(benchmark::State& state) {
    const Loop loop;
    const auto target = make<DefaultLogTarget>();
    target->addTarget(make<LocaleLogTarget>());
    LogManager logs;
    // At a higher threshold the debug line below would be dropped before it is formatted or
    // written.
    logs.threshold = LogLevel::DEBUG;
    logs.addTarget(target);
    const Ref<ILogger> logger = logs.createLogger("SettingsManager");
    for (auto _ : state)
        logger->debug("Setting {0} value {1} is not changed", "sound_on", false);
}
BENCHMARK(logALine);

} // namespace
} // namespace poker::foundation
