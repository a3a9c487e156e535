#include <benchmark/benchmark.h>

#include <chrono>

#include "core/generic/Enum.h"
#include "core/text/Format.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/CsvLoader.h"
#include "data/framework/DataTable.h"
#include "sync/ISynchronizer.h"

// A table of 20,000 rows from its CSV file and from the binary pack, and the lookup of a row.
namespace game {
namespace {

GAME_ENUM(ToolGrade, None, C, B, A, S)

class ToolData : public CSVTableData, public IData<std::string> {
public:
    std::string id;
    Text name;
    ToolGrade grade = ToolGrade::None;
    int32_t level = 0, price = 0, weight = 0, stack = 0, durability = 0, cooltime = 0;
    float damage = 0, speed = 0, range = 0, critical = 0;
    bool tradable = false, storable = false;
    TexturePath icon;
    ResourcePath model;
    List<std::string> tags;
    List<int32_t> materials;
    Tuple2 levels;

    std::string GetId() const override { return id; }

    bool Set(CSVLineReader& reader) override {
        id = reader.Next();
        name = reader.ParseString();
        grade = reader.ParseEnum<ToolGrade>();
        for (int32_t* value : {&level, &price, &weight, &stack, &durability, &cooltime}) {
            *value = reader.ParseInt();
        }
        for (float* value : {&damage, &speed, &range, &critical}) *value = reader.ParseFloat();
        tradable = reader.ParseBool();
        storable = reader.ParseBool();
        icon = reader.ParseTexture();
        model = reader.ParseResource();
        tags = reader.ParseStrList();
        materials = reader.ParseIntList();
        levels = reader.ParseTuple2();
        return !id.empty();
    }
    void Write(CSVWriter&) const override {}

    void sync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("name", name);
        s.syncenum("grade", grade);
        for (int32_t* value : {&level, &price, &weight, &stack, &durability, &cooltime}) {
            s.sync("number", *value);
        }
        for (float* value : {&damage, &speed, &range, &critical}) s.sync("rate", *value);
        s.sync("tradable", tradable);
        s.sync("storable", storable);
        s.sync("icon", icon);
        s.sync("model", model);
        s.sync("tags", tags);
        s.sync("materials", materials);
        s.sync("levels", levels);
    }
};

class ToolTable : public DataTable<ToolData, std::string> {};

constexpr int rowCount = 20'000;

std::string toolId(int index) {
    return format("tool_{0}", index);
}

std::string csvText() {
    std::string text = "id,name,grade,level,...\n";
    for (int i = 0; i < rowCount; ++i) {
        text += format(
            "{0},Tool of kind {1},{2},{3},{4},{5},99,{6},,{7:F2},1.25,3.5,,TRUE,,icon/tool_{1},"
            "tools/model_{1},metal;{2};sharp,{8};{9},10;{3}\n",
            toolId(i), i % 700, EnumUtil<ToolGrade>::ToString(ToolGrade{i % 5}), i % 100, i * 37, i % 50,
            i % 1000, i * 0.01, 1000 + i, 2000 + i);
    }
    return text;
}

std::unique_ptr<ITableBase> loadTools(Data::ILoader& loader) {
    static const std::string text = csvText();
    Data::textProvider = [](std::string_view, std::string_view) { return text; };
    return loader.loadFromRawFiles();
}

// Times `load` alone: tables stay for the life of the process, so none is destroyed in practice.
template <class Load>
void timeLoading(benchmark::State& state, Load load) {
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        const std::unique_ptr<ITableBase> table = load();
        const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
        state.SetIterationTime(seconds.count());
    }
    state.SetItemsProcessed(state.iterations() * rowCount);
}

void BM_TableFromCsv(benchmark::State& state) {
    Data::CsvLoader<ToolTable> loader("ToolTable");
    timeLoading(state, [&] { return loadTools(loader); });
}
BENCHMARK(BM_TableFromCsv)->UseManualTime()->Unit(benchmark::kMillisecond);

void BM_TableFromPack(benchmark::State& state) {
    Data::CsvLoader<ToolTable> loader("ToolTable");
    const std::vector<uint8_t> segment = loader.saveBinary(*loadTools(loader));
    timeLoading(state, [&] { return loader.loadBinary(segment); });
    state.counters["bytes/row"] = static_cast<double>(segment.size()) / rowCount;
}
BENCHMARK(BM_TableFromPack)->UseManualTime()->Unit(benchmark::kMillisecond);

void BM_TableGet(benchmark::State& state) {
    Data::CsvLoader<ToolTable> loader("ToolTable");
    Data::SetTable(typeid(ToolTable), loadTools(loader));
    std::vector<std::string> ids;
    for (int i = 0; i < 1000; ++i) ids.push_back(toolId(i * 7919 % rowCount));
    for (auto _ : state) {
        for (const std::string& id : ids) benchmark::DoNotOptimize(Data::GetTable<ToolTable>()->Get(id));
    }
    state.SetItemsProcessed(state.iterations() * ids.size());
}
BENCHMARK(BM_TableGet);

} // namespace
} // namespace game
