/*
 * Makes a table of 60,000 texts, saves it in binary form and times the loading of those bytes and
 * the finding of single texts. file() builds the bytes on its first call and keeps them, so both
 * benchmarks work on the same data. key() gives the names for writing as well as for asking, so
 * the two can't drift apart.
 */
#include <benchmark/benchmark.h>

#include "client/assets/text/LocalData.h"
#include "client/assets/text/LocalStringMgr.h"
#include "core/text/Format.h"
#include "data/texts/LocalStringTable.h"

// The texts of a whole game, and how long it takes to find one.
namespace game {
namespace {

constexpr int categoryCount = 300, textCount = 200; // in each

std::string key(int number) {
    return format("questwindow.title_{0}", number);
}

// A file of texts as a client finds it on its device.
const std::vector<uint8_t>& file() {
    static const std::vector<uint8_t> file = [] {
        LocalStringTable table;
        for (int i = 0; i < categoryCount; ++i) {
            LocalStringCategory& category = *table.GetCategory(format("Window{0}", i), true);
            for (int j = 0; j < textCount; ++j)
                category.Add(key(j), format("You need level {0} for quest {1}", i, j));
        }
        return Data::saveBinary(*LocalData::GetLoader(typeid(LocalStringTable)), table, false);
    }();
    return file;
}

void BM_LoadTexts(benchmark::State& state) {
    ILocalDataLoader& loader = *LocalData::GetLoader(typeid(LocalStringTable));
    for (auto _ : state)
        benchmark::DoNotOptimize(loader.LoadDataFromAssetBundle(LanguageType::English, file()));
    // Counts texts, not files, so the report shows texts per second.
    state.SetItemsProcessed(state.iterations() * categoryCount * textCount);
}
BENCHMARK(BM_LoadTexts)->Unit(benchmark::kMillisecond);

void BM_GetString(benchmark::State& state) {
    // The table is loaded before LocalStringMgr is told of it, and both come before the first
    // question.
    LocalData::loadTable<LocalStringTable>(LanguageType::English, file());
    LocalStringMgr::OnLocalDataLoaded();
    int number = 0;
    // Made beforehand, so that formatting names isn't timed.
    std::vector<std::string> keys, categories;
    for (int i = 0; i < textCount; ++i) keys.push_back(key(i));
    for (int i = 0; i < categoryCount; ++i) categories.push_back(format("Window{0}", i));
    for (auto _ : state) {
        // 7919 is prime and doesn't divide 60,000, so the walk visits every text once before it
        // repeats, in leaps that change the category each time. It starts with 7919 / 200 = 39 and
        // 7919 % 200 = 119: text 119 of Window39.
        number = (number + 7919) % (categoryCount * textCount);
        benchmark::DoNotOptimize(
            LocalStringMgr::getString(categories[number / textCount], keys[number % textCount]));
    }
}
BENCHMARK(BM_GetString);

} // namespace
} // namespace game
