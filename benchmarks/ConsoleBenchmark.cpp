/*
 * Times the frame step of a console that is loaded but hidden, once with the session's manager
 * switch off and once with it on.
 */
#include <benchmark/benchmark.h>

#include "client/app/helpers/LoadUI.h"
#include "client/net/session/Session.h"
#include "client/tools/console/Console.h"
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
    Session::SetManager(state.range(0) != 0);
    for (auto _ : state) console->onFrame();
    // The switch is not part of the console and would stay on for later benchmarks.
    Session::SetManager(false);
    console->object()->destroyNow();
}
BENCHMARK(ClosedConsole)->Arg(0)->Arg(1);

} // namespace
} // namespace game
