/*
 * Builds a binary pack out of generated tables and measures how long it takes to load, with one
 * thread and with eight. Templates turn the numbers 0 to 199 into table types with a loader each;
 * makePack registers the loaders, fills the tables and saves them into one buffer, which the timed
 * loop then reads. The loaders are global state in Data, so the benchmark sets the existing ones
 * aside first and puts them back at the end.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/support/Items.h"
#include "core/log/Logger.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/loading/LoaderBase.h"
#include "data/loading/PackLoading.h"

// The start of a client: the binary pack of 200 tables with 100,000 rows, a few large ones among many small.
namespace game {
namespace {

constexpr int tableCount = 200;

template <int number>
class Table : public ItemTable {};

template <int number>
class Loader final : public Data::LoaderBase<Table<number>, ItemData> {
public:
    Loader() : Data::LoaderBase<Table<number>, ItemData>("Table" + std::to_string(number)) {}
    std::vector<std::string> files() const override { return {}; }
    Text saveRawData(const ITableBase&, const std::string&) const override { return {}; }
    std::unique_ptr<ITableBase> loadFromRawFiles() override {
        auto table = std::make_unique<Table<number>>();
        // Every tenth table is a large one: 20 tables of 3000 rows and 180 of 222 make 60,000 +
        // 39,960 = 99,960 rows.
        const int rowCount = number % 10 == 0 ? 3000 : 222;
        for (int i = 1; i <= rowCount; ++i) table->Add(std::make_unique<ItemData>(makeItem(i)));
        return table;
    }
};

// The fold over the comma operator registers the loaders in the order of their numbers.
template <int... number>
std::vector<uint8_t> makePack(std::integer_sequence<int, number...>) {
    (Data::loaders.push_back(std::make_unique<Loader<number>>()), ...);
    Data::loadAll();
    return Data::saveBinary(false);
}

void BM_PackLoading(benchmark::State& state) {
    auto ofTheGame = std::move(Data::loaders); // other benchmarks load its tables
    Data::loaders.clear();
    const std::vector<uint8_t> pack = makePack(std::make_integer_sequence<int, tableCount>());
    Logger::Init("", {std::make_shared<EngineConsoleOutput>()});
    Data::UseParallelLoading = state.range(0) > 1;
    Data::MaxThreadNum = static_cast<int32_t>(state.range(0));
    for (auto _ : state) {
        // The loading is asynchronous, so Wait keeps all of it inside the round.
        if (Data::loadBinaryAsync(pack, "", false, {})->Wait().absent())
            state.SkipWithError("a table failed");
    }
    state.counters["MB"] = static_cast<double>(pack.size()) / 1e6;
    Data::loaders = std::move(ofTheGame);
}
// Tables stay for the life of the process, so the rounds are few.
BENCHMARK(BM_PackLoading)
    ->ArgName("threads")
    ->Arg(1)
    ->Arg(8)
    ->Iterations(5)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
