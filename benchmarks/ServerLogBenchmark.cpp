/*
 * Measures how long CSLogAnalyzer takes to read a log of a million events and hand each to a
 * callback, which counts it by type and subtype. The file is written once before the timing, so a
 * round holds only reading and counting.
 */
#include <benchmark/benchmark.h>

#include <map>

#include "core/text/Format.h"
#include "data/logs/CSLogAnalyzer.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

// Counted by their kinds, as the program ServerLogs does.
void BM_AMillionServerEvents(benchmark::State& state) {
    const TempFolder folder;
    std::string lines =
        "servertype,serveridx,type,subtype,usernid,charnid,charsid,subnid,subsid,tick,values,logtime\n";
    for (int32_t i = 0; i < 1'000'000; ++i) {
        lines += format("game,{0},item,get,{1},50000{1},Hunter{1},{2},HealingPotion,6381234567{2},", i % 8,
                        i % 5000, i);
        // Kept out of the format string, where braces mark the places of arguments. The values
        // have commas of their own, so a line cannot simply be split at each comma.
        lines += "{\"count\":3,\"reason\":{\"quest\":1004}},2026-12-24 17:36:49\n";
    }
    folder.write("log.csv", lines);
    for (auto _ : state) {
        std::map<std::string, int64_t> kinds;
        CSLogAnalyzer::read(folder.path / "log.csv", [&](const CSLogData& event) {
            ++kinds[event.type.get() + " " + event.subtype.get()];
        });
        if (kinds["item get"] != 1'000'000) state.SkipWithError("some are missing");
    }
}
BENCHMARK(BM_AMillionServerEvents)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
