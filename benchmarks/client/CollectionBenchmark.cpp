/*
 * Times two lists of the collection window: the filtered list of all collections and the list of
 * the auto-complete widget. Both benchmarks go through withCollections, which signs in, adds rows
 * and items, opens the window and then hands it to a callback. Only the loop within that callback
 * is timed.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/support/ManyCollections.h"
#include "benchmarks/support/SignedIn.h"
#include "client/collections/sets/CollectionAutoCompleteWidget.h"
#include "client/collections/sets/CollectionListWidget.h"
#include "client/collections/sets/CollectionWindow.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"

namespace game {
namespace {

// So many collections of three things each, and a bag with 1,000 items that serve for them.
void withCollections(int32_t count, const std::function<void(CollectionWindow&)>& measure) {
    const SignedIn signedIn;
    // Needs at least one entry, since its size is the divisor for the materials and for the bag.
    std::vector<ItemType> types;
    for (const ItemData* const item : Data::ItemTable()->GetAll()) {
        if (item->isEquip()) types.push_back(item->id);
    }
    addCollections(count, [&](CollectionData& row) {
        row.type = CollectionType::Costume;
        for (int32_t i = 0; i < 3; ++i) {
            CollectionMaterial& material = row.materials.emplace_back();
            // A row with id 2 takes the types at 10, 11 and 12; the remainder wraps around at the
            // end of the list.
            material.matId = toText(types[static_cast<std::size_t>(row.id * 5 + i) % types.size()]);
            material.count = 1;
        }
    });
    for (uint64_t id = 1; id <= 1000; ++id) {
        const auto item = std::make_shared<ItemSchema>(id, 7);
        // Steps by 5 like the rows do, so item 2 has the type at 10, which is the first material
        // of row 2.
        item->type = static_cast<int32_t>(types[id * 5 % types.size()]);
        mine().inventory.addItem(item);
    }
    auto* const window = WindowManager::open<CollectionWindow>();
    signedIn.frames(5);
    measure(*window);
}

// Lists the collections, as after each change of the bag.
void CollectionList(benchmark::State& state) {
    const auto count = static_cast<int32_t>(state.range(0));
    withCollections(count, [&](CollectionWindow& window) {
        // A list with fewer rows would give a time that looks good but means nothing. After the
        // error the loop doesn't run.
        if (window.list->count() != count) state.SkipWithError("the list has other rows");
        for (auto _ : state) window.list->UpdateFiltered();
    });
}
BENCHMARK(CollectionList)->Arg(2000)->Arg(5000)->Unit(benchmark::kMicrosecond);

// Finds the collections that gain by what the player has, and what it costs.
void CollectionCandidates(benchmark::State& state) {
    withCollections(2000, [&](CollectionWindow& window) {
        window.autoComplete->Set();
        if (window.autoComplete->count() == 0) state.SkipWithError("nothing can be given");
        for (auto _ : state) window.autoComplete->RefreshList();
    });
}
BENCHMARK(CollectionCandidates)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
