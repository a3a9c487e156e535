/*
 * Times how long the inventory widget takes to rebuild its list of 500 rows. The setup fills the
 * global session with a team and its items, then opens the window under a real window manager.
 * Windows, session and scenes are cleared again at the end, so that they do not reach into later
 * benchmarks.
 */
#include <benchmark/benchmark.h>

#include "client/inventory/bag/CharacterWindow.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Window.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// A full bag is drawn anew, as after each change in it.
void BM_RefreshOf500Rows(benchmark::State& state) {
    const SampleData data;
    Folders::program = sampleDataDir().parent_path();
    Scenes::clear();
    Session::init().teamInfo = std::make_shared<TeamInfo>();
    mine().team.raceType = "Crusader";
    mine().team.level = 12;
    const char* const items[] = {"WornSword_A",    "FineShield_B", "WornBow_C",   "FinePlateCoat",
                                 "WornRobeGloves", "CopperRing",   "HuntersBelt", "FineStaff_A"};
    for (const char* each : {"SmallHealingPotion", "HealingPotion", "SmallManaPotion", "StarterBox"}) {
        addMaterial(each, 50);
    }
    // These 496 single items join the four materials to make 500 rows; id % 8 goes round the
    // kinds, and id % 13 gives strengthen values from 0 to 12.
    for (uint64_t id = 1; id <= 496; ++id)
        addItem(items[id % 8], id)->strengthen = static_cast<uint8_t>(id % 13);
    {
        WidgetWindow* const root = Templates::make<WindowManager>("Ui/WindowManager", nullptr)->root;
        InventoryWidget& bag = *WindowManager::open<CharacterWindow>()->inventory;
        for (int i = 0; i < 5; ++i) FrameLoop::step(1 / 60.0f);
        bag.uiInvalidationQueue = nullptr; // what it would leave for the next frames counts as well
        // Another number of rows would give the timing another meaning. After this error the loop
        // below is not entered, but the cleanup still runs.
        if (bag.rows().size() != 500) state.SkipWithError("the bag has other rows");
        for (auto _ : state) bag.DoInvalidate();
        root->closeChildAll();
    }
    CloseBtn::Clear();
    Session::release();
    Scenes::clear();
    FrameLoop::step(0);
}
BENCHMARK(BM_RefreshOf500Rows)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
