#include <benchmark/benchmark.h>

#include "benchmarks/support/SignedIn.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/ui/windows/Window.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// A full bag is drawn anew, as after each change in it.
void BM_RefreshOf500Rows(benchmark::State& state) {
    const SignedIn signedIn;
    for (const char* each : {"SmallHealingPotion", "HealingPotion", "SmallManaPotion", "StarterBox"}) {
        addMaterial(each, 50);
    }
    signedIn.fillBag(496);
    InventoryWidget& bag = *WindowManager::open<CharacterWindow>()->inventory;
    signedIn.frames(5);
    bag.uiInvalidationQueue = nullptr; // what it would leave for the next frames counts as well
    if (bag.rows().size() != 500) state.SkipWithError("the bag has other rows");
    for (auto _ : state) bag.DoInvalidate();
}
BENCHMARK(BM_RefreshOf500Rows)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
