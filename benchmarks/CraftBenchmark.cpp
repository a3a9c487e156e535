/*
 * Times how long the crafting window takes to sort its list again when 3,000 recipes have been
 * added to the sample tables. The rows go straight into the shared item and craft tables before
 * the window opens, a few untimed frames let it settle, and each round is then one click on the
 * sort tab.
 */
#include <benchmark/benchmark.h>

#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/craft/ItemCraftWindow.h"
#include "data/craft/CraftTable.h"
#include "data/items/ItemTable.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "tests/support/SampleData.h"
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
        // The two levels repeat out of step, so the order of ids is no order of levels: i = 13
        // gives 91 % 90 = 1 here and a job level of 169 % 30 = 19.
        item.reqLvMin = i * 7 % 90;
        CraftData& recipe = addRow(recipes, item.id);
        recipe.job = JobType::Blacksmithing;
        recipe.category = "Weapons";
        recipe.reqJobLevel = i * 13 % 30;
    }
    // The rows did not come from a file, so the step after loading is called by hand once they are
    // all in.
    recipes.OnPostLoadData(false);
}

// As whenever the player turns the order around or chooses classes.
void BM_ListOf3000Recipes(benchmark::State& state) {
    const SampleData data;
    Folders::program = sampleDataDir().parent_path();
    Scenes::clear();
    Session::init().teamInfo = std::make_shared<TeamInfo>();
    mine().team.raceType = "Crusader";
    addRecipes(3000);
    {
        WidgetWindow* const root = Templates::make<WindowManager>("Ui/WindowManager", nullptr)->root;
        auto& window = *WindowManager::open<ItemCraftWindow>();
        for (int i = 0; i < 5; ++i) FrameLoop::step(1 / 60.0f);
        // A filter that hid some of the recipes would give a short list and a time that means
        // nothing.
        if (window.filteredCraftDatas().size() < 3000) state.SkipWithError("recipes are missing");
        for (auto _ : state) window.tabSort->OnClick();
        root->closeChildAll();
    }
    CloseBtn::Clear();
    Session::release();
    Scenes::clear();
    FrameLoop::step(0);
}
BENCHMARK(BM_ListOf3000Recipes)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
