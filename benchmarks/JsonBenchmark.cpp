/*
 * Times how 20,000 equal rows are read from JSON and written to it. Row mixes numbers, texts, an
 * enumeration, lists, a nested object and an empty value, and JSON_MEMBERS names the members that
 * take part.
 */
#include <benchmark/benchmark.h>

#include "core/generic/Enum.h"
#include "core/json/JsonMembers.h"
#include "core/json/JsonSerialize.h"

namespace game {
namespace {

GAME_ENUM(Grade, None, C, B, A, S)

struct Price {
    Text currency = "gold";
    int64_t amount = 1200;
    JSON_MEMBERS(currency, amount)
};

struct Row {
    int32_t id = 4711;
    Text name = "Sword of the northern woods";
    Text icon = "ui/icons/weapons/sword_12.png";
    Grade grade = Grade::A;
    int32_t level = 35;
    int32_t stack = 1;
    float weight = 2.75f;
    float cooldown = 0.5f;
    bool tradable = true;
    bool unique = false;
    uint32_t flags = 196608;
    // This is 2^53 + 1, the first whole number that a double cannot hold, so it only survives if
    // it is read as an integer.
    uint64_t key = 9007199254740993;
    List<int32_t> skills{101, 102, 103};
    List<std::string> tags = std::vector<std::string>{"weapon", "blade"};
    // The initializer runs for every row, so each has a Price of its own and none is shared.
    std::shared_ptr<Price> price = std::make_shared<Price>();
    Maybe<int32_t> limit;
    JSON_MEMBERS(id, name, icon, grade, level, stack, weight, cooldown, tradable, unique, flags, key, skills,
                 tags, price, limit)
};

// A table of 20,000 rows.
void BM_JsonReadTable(benchmark::State& state) {
    const std::string json = JsonSerialize::serializeToJson(std::vector<Row>(20'000), true);
    for (auto _ : state) benchmark::DoNotOptimize(JsonSerialize::parseJson<std::vector<Row>>(json));
    state.SetBytesProcessed(state.iterations() * json.size());
}
BENCHMARK(BM_JsonReadTable)->Unit(benchmark::kMillisecond);

void BM_JsonWriteTable(benchmark::State& state) {
    const std::vector<Row> rows(20'000);
    for (auto _ : state) benchmark::DoNotOptimize(JsonSerialize::serializeToJson(rows));
}
BENCHMARK(BM_JsonWriteTable)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
