/*
 * Times a console that isn't shown, with the manager flag of the session off and on, and a search
 * through 20,000 names that ignores case.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "client/app/helpers/LoadUI.h"
#include "client/net/session/Session.h"
#include "client/tools/console/Console.h"
#include "core/text/TextUtil.h"
#include "engine/device/Folders.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// What it costs everybody in each frame.
void ClosedConsole(benchmark::State& state) {
    Folders::program = sampleDataDir().parent_path();
    Console* const console = LoadUI<Console>("misc/Console");
    Console::SetInstance(console);
    Console::Show(false);
    // Argument 0 turns the flag off and 1 turns it on. It is static, so it is turned off again
    // after the loop for whatever runs next.
    Session::SetManager(state.range(0) != 0);
    for (auto _ : state) console->onFrame();
    Session::SetManager(false);
    console->object()->destroyNow();
}
BENCHMARK(ClosedConsole)->Arg(0)->Arg(1);

// What the menu does for each letter of its filter.
void FilterOf20000Names(benchmark::State& state) {
    std::vector<std::string> names;
    for (int32_t i = 0; i < 20'000; ++i) names.push_back(format("Item_Weapon_Sword_{0}", i));
    for (auto _ : state) {
        // Finds 111 names: number 77, 770 to 779 and 7700 to 7799.
        benchmark::DoNotOptimize(std::ranges::count_if(
            names, [](const std::string& each) { return containsIgnoreCase(each, "sword_77"); }));
    }
}
BENCHMARK(FilterOf20000Names)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
