#include <benchmark/benchmark.h>

#include "core/log/Logger.h"
#include "engine/device/Folders.h"
#include "tests/support/TempFolder.h"

int main(int argc, char** argv) {
    const game::TempFolder folder; // what the game saves goes there, if a benchmark has no folder of its own
    game::Folders::useBelow(folder.path);
    game::EngineConsoleOutput::showLog = false; // servers tell of each player
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
