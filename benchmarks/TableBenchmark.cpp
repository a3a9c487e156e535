#include <benchmark/benchmark.h>

#include <chrono>

#include "benchmarks/support/Items.h"
#include "core/text/Format.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/csv/CSVWriter.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/TempFolder.h"

// The largest table, the items, from its CSV file and from the binary pack, and the lookup of a row.
namespace game {
namespace {

constexpr int rowCount = 20'000;

// The table's source, where the loader looks for it.
struct SourceFile {
    SourceFile() {
        std::string names;
        for (int number = 1; number <= rowCount; ++number) {
            names += format("{0}_{1},{1}\n", itemName(number), number);
        }
        loadItemTypes(names);
        CSVWriter writer;
        writer.NextLine(); // the header
        for (int number = 1; number <= rowCount; ++number) {
            makeItem(number).Write(writer);
            writer.NextLine();
        }
        folder.write("ItemTable.csv", writer.Build());
        FileSystemDataProvider::addAssetBundleFolder("cab_table", folder.path.string());
    }
    const TempFolder folder;
};

// What the registry does to load a table from its source.
std::unique_ptr<ITableBase> loadSource(Data::ILoader& loader) {
    static const SourceFile file;
    std::unique_ptr<ITableBase> table = loader.loadFromRawFiles();
    table->hash = loader.calcHash();
    return table;
}

// Times `load` alone: tables stay for the life of the process, so none is destroyed in practice.
template <class Load>
void timeLoading(benchmark::State& state, Load load) {
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        const std::unique_ptr<ITableBase> table = load();
        const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
        state.SetIterationTime(seconds.count());
        if (dynamic_cast<ItemTable&>(*table).Count() != rowCount) state.SkipWithError("rows are missing");
    }
    state.SetItemsProcessed(state.iterations() * rowCount);
}

void BM_TableFromCsv(benchmark::State& state) {
    Data::CsvLoader<ItemTable> loader("ItemTable");
    timeLoading(state, [&] { return loadSource(loader); });
}
BENCHMARK(BM_TableFromCsv)->UseManualTime()->Unit(benchmark::kMillisecond);

void BM_TableFromPack(benchmark::State& state) {
    Data::CsvLoader<ItemTable> loader("ItemTable");
    const std::vector<uint8_t> segment = loader.saveBinary(*loadSource(loader));
    timeLoading(state, [&] { return loader.loadBinary(segment); });
    state.counters["bytes/row"] = static_cast<double>(segment.size()) / rowCount;
}
BENCHMARK(BM_TableFromPack)->UseManualTime()->Unit(benchmark::kMillisecond);

void BM_TableGet(benchmark::State& state) {
    Data::CsvLoader<ItemTable> loader("ItemTable");
    Data::SetTable(typeid(ItemTable), loadSource(loader));
    int32_t number = 0;
    for (auto _ : state) {
        number = (number + 7919) % rowCount;
        benchmark::DoNotOptimize(Data::GetTable<ItemTable>()->Get(ItemType{number + 1}));
    }
}
BENCHMARK(BM_TableGet);

} // namespace
} // namespace game
