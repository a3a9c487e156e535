#include <benchmark/benchmark.h>

#include <array>
#include <chrono>
#include <filesystem>

#include "core/generic/Enum.h"
#include "core/text/Format.h"
#include "core/text/TextFile.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/CsvLoader.h"
#include "data/framework/DataTable.h"
#include "data/framework/FileSystemDataProvider.h"
#include "data/items/ItemBuffOpInfo.h"
#include "data/items/ItemType.h"
#include "sync/ISynchronizer.h"

// A table of 20,000 rows from its CSV file and from the binary pack, and the lookup of a row.
namespace game {
namespace {

GAME_ENUM(ToolGrade, None, C, B, A, S)
GAME_ENUM(ToolKind, Weapon, Armor, Potion, Scroll, Stone, Ticket)

// A row like those of the largest table there is, the items: 50 cells, of which half are empty.
class ToolData : public CSVTableData, public IData<ItemType> {
public:
    ItemType id{}, representativeId{};
    Text strId, rewardId;
    bool disabled = false;
    ToolGrade grade{}, abilityGrade{};
    ToolKind category{}, kind{}, slot{}, weapon{}, currency{};
    std::array<int32_t, 9> numbers{};
    std::array<bool, 5> flags{};
    float stones = 0;
    Amount exp;
    List<ToolKind> strengthenTypes;
    List<std::string> groups;
    std::vector<ItemBuffOpInfo> buffs;

    ItemType GetId() const override { return id; }

    bool Set(CSVLineReader& reader) override {
        id = reader.ParseEnum<ItemType>();
        if (id == ItemType::None) return false;
        strId = EnumUtil<ItemType>::ToString(id);
        disabled = reader.ParseBool();
        grade = reader.ParseEnum<ToolGrade>();
        category = reader.ParseEnum<ToolKind>();
        kind = reader.ParseEnum<ToolKind>();
        strengthenTypes = reader.ParseEnumList<ToolKind>();
        groups = reader.ParseStrList();
        representativeId = reader.ParseEnum<ItemType>();
        buffs = reader.ParseMultiNotNull(7, [&] { return reader.ParseItemBuffOpInfo(); });
        rewardId = reader.ParseString();
        slot = reader.ParseEnum<ToolKind>();
        weapon = reader.ParseEnum<ToolKind>();
        currency = reader.ParseEnum<ToolKind>();
        exp = reader.ParseAmount(Amount::ZeroPoint);
        for (int32_t& number : numbers) number = reader.ParseInt();
        stones = reader.ParseFloat();
        for (bool& flag : flags) flag = reader.ParseBool();
        abilityGrade = reader.ParseEnum<ToolGrade>();
        return true;
    }
    void Write(CSVWriter&) const override {}

    void sync(ISynchronizer& s) override {
        s.syncenum("id", id);
        s.sync("strId", strId);
        s.sync("disabled", disabled);
        s.syncenum("grade", grade);
        s.syncenum("category", category);
        s.syncenum("kind", kind);
        s.syncenum("strengthenTypes", strengthenTypes);
        s.sync("groups", groups);
        s.syncenum("representativeId", representativeId);
        s.sync("buffs", buffs);
        s.sync("rewardId", rewardId);
        s.syncenum("slot", slot);
        s.syncenum("weapon", weapon);
        s.syncenum("currency", currency);
        s.sync("exp", exp);
        for (int32_t& number : numbers) s.sync("number", number);
        s.sync("stones", stones);
        for (bool& flag : flags) s.sync("flag", flag);
        s.syncenum("abilityGrade", abilityGrade);
    }
};

class ToolTable : public DataTable<ToolData, ItemType> {};

constexpr int rowCount = 20'000;

std::string toolName(int index) {
    return format("Tool_Of_Kind{0}_{1}", index % 700, index);
}

std::string csvText() {
    std::string names, text = "header\n";
    for (int i = 0; i < rowCount; ++i) {
        names += format("{0},{1}\n", toolName(i), i + 1);
        text += format("{0},,{1},Weapon,Armor,,tools;kind{2},{3},", toolName(i),
                       EnumUtil<ToolGrade>::ToString(ToolGrade{i % 5}), i % 50, toolName(i / 5 * 5));
        text += format("Strength,{0},,MaxHp,{1}%,3,", i % 1000, i % 30) + std::string(5 * 3, ',');
        text +=
            format(",Armor,,Potion,5,{0},{1},,,1,100,{2},,,1.25,TRUE,,,TRUE,,\n", i % 50, i % 1000, i * 37);
    }
    loadItemTypes(names);
    return text;
}

// The table's source, where the loader looks for it.
struct SourceFile {
    SourceFile() {
        writeTextFile(path, csvText());
        FileSystemDataProvider::addAssetBundleFolder("cab_table", path.parent_path().string());
    }
    ~SourceFile() { std::filesystem::remove(path); }
    const std::filesystem::path path = std::filesystem::temp_directory_path() / "ToolTable.csv";
};

// What the registry does to load a table from its source.
std::unique_ptr<ITableBase> loadTools(Data::ILoader& loader) {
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
    int32_t id = 0;
    for (auto _ : state) {
        id = (id + 7919) % rowCount;
        benchmark::DoNotOptimize(Data::GetTable<ToolTable>()->Get(ItemType{id + 1}));
    }
}
BENCHMARK(BM_TableGet);

} // namespace
} // namespace game
