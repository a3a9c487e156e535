/*
 * Times a click on the sort tab of the craft window when it lists at least 3,000 recipes. The rows
 * are added to the loaded tables before the window opens, and the window gets five frames before
 * the clicks begin.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/support/SignedIn.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/craft/ItemCraftWindow.h"
#include "data/craft/CraftTable.h"
#include "data/items/ItemTable.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

// Weapons of all classes, in one category.
void addRecipes(int32_t count) {
    auto& recipes = dynamic_cast<CraftTable&>(*Data::GetTable(typeid(CraftTable)));
    auto& items = dynamic_cast<ItemTable&>(*Data::GetTable(typeid(ItemTable)));
    const char* const looks[] = {"WornSword_C", "WornBow_C", "WornStaff_C"};
    for (int32_t i = 0; i < count; ++i) {
        ItemData& item = addRow(items, ItemType{1'000'000 + i});
        item.slot = ItemSlotType::Equip_Weapon;
        item.modelId = itemType(looks[i % 3]);
        // 7 and 90 share no factor, so all levels from 0 to 89 occur before one repeats, and
        // neighbours differ: 0, 7, 14 and so on. The job levels below do the same with 13 and 30.
        item.reqLvMin = i * 7 % 90;
        CraftData& recipe = addRow(recipes, item.id);
        recipe.job = JobType::Blacksmithing;
        recipe.category = "Weapons";
        recipe.reqJobLevel = i * 13 % 30;
    }
    recipes.OnPostLoadData(false);
}

// Lists the recipes, as whenever the player turns the order around or chooses classes.
void BM_ListOf3000Recipes(benchmark::State& state) {
    const SignedIn signedIn;
    addRecipes(3000);
    auto& window = *WindowManager::open<ItemCraftWindow>();
    signedIn.frames(5);
    // A lower bound, as the table can have recipes besides the added ones.
    if (window.filteredCraftDatas().size() < 3000) state.SkipWithError("recipes are missing");
    for (auto _ : state) window.tabSort->OnClick();
}
BENCHMARK(BM_ListOf3000Recipes)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
