/*
 * Times the redrawing of a picker that offers 1,000 items. PickingPart answers the grid's
 * questions: which items there are, and which condition each has to meet. The bag is filled and a
 * few frames pass before the loop, so that the offer can be checked first.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/support/SignedIn.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/pickers/ItemSelectGrid.h"
#include "records/team/items/ItemSchema.h"

namespace game {
namespace {

class PickingPart : public Component, public ItemSelectGrid::Handler<ItemSchema> {
public:
    void RefreshItems(std::vector<std::shared_ptr<ItemSchema>>& items) override {
        // Broken items are left out, so the bag must hold none for the check of 1,000 to pass.
        items = mine().inventory.FindAllItems([](const ItemSchema& item) { return !item.broken(); }, false);
    }
    void onChanged() override {}
    ButtonHandler::Checkers GetCheckers(const ItemSchema& item) override {
        // Holds for a strengthening of 8 or less.
        return {std::make_shared<ButtonHandler::Checker>(item.strengthen < 9)};
    }
};

// What a window does after each tap in it.
void BM_RefreshPickerOf1000Items(benchmark::State& state) {
    const SignedIn signedIn;
    signedIn.fillBag(1000);
    SceneObject* const root = WindowManager::instance()->root->object();
    auto& picker = *Templates::make<ItemSelectGrid>("Ui/Widgets/ItemSelectGrid", root);
    picker.Init<ItemSchema>(root->add<PickingPart>());
    picker.SetDefaultSelect(50);
    signedIn.frames(5);
    if (picker.GetSelectableItems().size() != 1000) state.SkipWithError("it offers others");
    for (auto _ : state) picker.DoInvalidate();
}
BENCHMARK(BM_RefreshPickerOf1000Items)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
