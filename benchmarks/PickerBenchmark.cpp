/*
 * Measures how long the item picker takes to refresh when a thousand items are on offer. The
 * set-up opens a session with a team, fills the inventory, and makes the picker under a window
 * manager, with PickingPart as the handler that supplies the items and their checkers. Session and
 * scenes are global state, so they are cleared before the start and again at the end.
 */
#include <benchmark/benchmark.h>

#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/pickers/ItemSelectGrid.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class PickingPart : public Component, public ItemSelectGrid::Handler<ItemSchema> {
public:
    void RefreshItems(std::vector<std::shared_ptr<ItemSchema>>& items) override {
        // Replaces what the caller's list held and does not add to it.
        items = mine().inventory.FindAllItems([](const ItemSchema& item) { return !item.broken(); }, false);
    }
    void onChanged() override {}
    ButtonHandler::Checkers GetCheckers(const ItemSchema& item) override {
        // The condition is worked out at the time of the call: level 8 passes, level 9 does not.
        // Of the thousand items below, 900 pass.
        return {std::make_shared<ButtonHandler::Checker>(item.strengthen < 9)};
    }
};

// What a window does after each tap in it.
void BM_RefreshPickerOf1000Items(benchmark::State& state) {
    const SampleData data;
    Folders::program = sampleDataDir().parent_path();
    Scenes::clear();
    Session::init().teamInfo = std::make_shared<TeamInfo>();
    mine().team.raceType = "Crusader";
    mine().team.level = 12;
    const char* const items[] = {"WornSword_A",    "FineShield_B", "WornBow_C",   "FinePlateCoat",
                                 "WornRobeGloves", "CopperRing",   "HuntersBelt", "FineStaff_A"};
    // Spreads the items over eight kinds and ten levels: id 19 is a FinePlateCoat, as 19 % 8 = 3,
    // with level 9.
    for (uint64_t id = 1; id <= 1000; ++id)
        addItem(items[id % 8], id)->strengthen = static_cast<uint8_t>(id % 10);
    {
        // The block ends the use of root and picker before Scenes::clear() is called.
        SceneObject* const root = Templates::make<WindowManager>("Ui/WindowManager", nullptr)->root->object();
        auto& picker = *Templates::make<ItemSelectGrid>("Ui/Widgets/ItemSelectGrid", root);
        picker.Init<ItemSchema>(root->add<PickingPart>());
        picker.SetDefaultSelect(50);
        for (int i = 0; i < 5; ++i) FrameLoop::step(1 / 60.0f);
        // With another number of items, the time would stand for a different amount of work.
        if (picker.GetSelectableItems().size() != 1000) state.SkipWithError("it offers others");
        for (auto _ : state) picker.DoInvalidate();
    }
    CloseBtn::Clear();
    Session::release();
    Scenes::clear();
    FrameLoop::step(0);
}
BENCHMARK(BM_RefreshPickerOf1000Items)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
