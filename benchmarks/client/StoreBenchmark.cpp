#include <benchmark/benchmark.h>

#include "benchmarks/support/SignedIn.h"
#include "benchmarks/support/Texts.h"
#include "client/store/window/StoreWindow.h"
#include "tests/support/Changeable.h"
#include "tests/support/client/StallWindow.h"

namespace game {

AUTHORED(StallWindow, WidgetWindow, rows<StoreListItem>(grid))

namespace {

// Adds so many entries of all kinds to one menu.
void fillMenu(StoreMenuCategory menu, int32_t count) {
    auto& table = changeable(Data::LoadedTable<StoreTable>());
    std::vector<const StoreData*> samples;
    for (const StoreData* each : table.GetAll()) {
        if (StoreData::IsAbleMenu(each->menu) && each->priceInfo.paymentType != RewardType::Cash)
            samples.push_back(each);
    }
    for (int32_t i = 0; i < count; ++i) {
        auto row = std::make_unique<StoreData>(*samples[static_cast<std::size_t>(i) % samples.size()]);
        row->id += toText(menu) + toText(i);
        row->menu = {menu};
        LocalStringMgr::setString("storenames", row->id, LanguageType::English, "Something good");
        table.Add(std::move(row));
    }
    table.OnPostLoadData(false);
}

// What a menu has is found, and its tiles are drawn anew, as after each purchase.
void BM_RedrawStoreMenu(benchmark::State& state) {
    const Texts texts;
    const SignedIn signedIn;
    fillMenu(StoreMenuCategory::Sale, static_cast<int32_t>(state.range(0)));
    auto* const stall = StallWindow::open({StoreMenuCategory::Sale}, "StoreListItem", 5);
    signedIn.frames(5);
    for (auto _ : state) stall->DoInvalidate();
    state.counters["tiles"] = static_cast<double>(stall->grid->Objs().size());
    Templates::removeAddedFiles();
}
BENCHMARK(BM_RedrawStoreMenu)->Arg(100)->Arg(3000)->Unit(benchmark::kMicrosecond);

// The store with thousands of entries, after a purchase: which menus have something, and what is in one.
void BM_RedrawStore(benchmark::State& state) {
    const Texts texts;
    const SignedIn signedIn;
    auto* const store = WindowManager::get<StoreWindow>(true);
    const auto menus = store->object()->allInTree<StoreMenu>(true);
    for (const StoreMenu* const each : menus)
        fillMenu(each->category, static_cast<int32_t>(state.range(0) / std::ssize(menus)));
    WindowManager::open<StoreWindow>(false, StoreMenuCategory::Consumption);
    signedIn.frames(5);
    for (auto _ : state) store->DoInvalidate();
    state.counters["menus"] = static_cast<double>(menus.size());
}
BENCHMARK(BM_RedrawStore)->Arg(3000)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
