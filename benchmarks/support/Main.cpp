#include <benchmark/benchmark.h>

#include "engine/device/Folders.h"
#include "tests/support/TempFolder.h"

int main(int argc, char** argv) {
    const game::TempFolder folder; // what the game saves goes there, if a benchmark has no folder of its own
    game::Folders::useBelow(folder.path);
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
