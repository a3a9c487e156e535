/*
 * Measures how fast a stored field of grass is read. writeField makes up the field and saves it as
 * a zip in the grass folder; decodeGrassFile then loads it by the same name in each round and
 * walks its cells. The file must exist before the loop, and writing it is not timed.
 */
#include <benchmark/benchmark.h>

#include <random>

#include "client/field/grass/GrassMeshCreateUtil.h"
#include "client/field/grass/GrassRuns.h"
#include "client/field/grass/MakeTerrainMesh.h"
#include "engine/device/Folders.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

// A field of 64 sections with 1024 x 1024 cells, where grass of 200 heights stands in patches.
void writeField(const std::string& name) {
    // The fixed seed gives the same field in every run, so that results can be compared.
    std::mt19937 random(1);
    MeshGridInfo grid;
    std::vector<float> heights;
    for (int32_t i = 0; i < 64; ++i) {
        GrassRuns runs(heights);
        for (int32_t cell = 0; cell < 128 * 128;) {
            const VertInfo patch{random() % 2 == 0, static_cast<float>(random() % 200) * 0.02f};
            // A length of 0 adds nothing, and the next patch is drawn. The test of cell cuts the
            // last patch, so that a section gets exactly 128 * 128 = 16,384 cells.
            for (auto length = random() % 12; length > 0 && cell < 128 * 128; --length, ++cell)
                runs.add(patch);
        }
        auto& section = grid.m_meshInfoList.emplace_back(runs.finish());
        section.m_width = section.m_height = 128;
        section.m_cellSize = {1, 1};
    }
    std::filesystem::create_directories(MakeTerrainMesh::grassFolder());
    grid.Save(MakeTerrainMesh::grassFolder() / (name + ".zip"), false, heights);
}

// Reads a file of grass, up to the height of each cell with grass.
void decodeGrassFile(benchmark::State& state) {
    const TempFolder folder;
    Folders::useBelow(folder.path);
    writeField("Large");
    int64_t cells = 0;
    for (auto _ : state) {
        MeshGridInfo grid;
        grid.ReadFile("Large");
        float sum = 0;
        for (const MeshGridInfo::MeshInfo& each : grid.m_meshInfoList) {
            // Counts cells without grass too: 64 * 16,384 = 1,048,576 in each round.
            cells += int64_t{each.m_width} * each.m_height;
            GrassMeshCreateUtil::forEachBlade(each.m_width, each.m_height, grid.m_heightTable.get(),
                                              each.m_grassBuffer.get(),
                                              [&](int32_t, int32_t, float height) { sum += height; });
        }
        benchmark::DoNotOptimize(sum);
    }
    state.SetItemsProcessed(cells);
}
BENCHMARK(decodeGrassFile)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
