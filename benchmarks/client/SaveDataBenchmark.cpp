#include <benchmark/benchmark.h>

#include "client/app/storage/ClientSaveData.h"
#include "core/text/NumberText.h"
#include "engine/device/Folders.h"
#include "engine/device/Preferences.h"
#include "tests/support/TempFolder.h"

// The player's saved choices, of which 500 are there.
namespace game {
namespace {

class SavedChoices {
public:
    SavedChoices() {
        Folders::useBelow(folder_.path);
        for (int i = 0; i < 500; ++i)
            Preferences::set("choice " + toText(i), "A text of some length, enciphered");
        ClientSaveData::LastServerName.set("Orchid");
    }

private:
    const TempFolder folder_;
};

// Windows do it in every frame.
void BM_ReadSavedChoice(benchmark::State& state) {
    const SavedChoices choices;
    for (auto _ : state) benchmark::DoNotOptimize(ClientSaveData::FixedGamePad.get());
}
BENCHMARK(BM_ReadSavedChoice);

// Saves a choice, which is on the disk when the call returns.
void BM_SaveChoice(benchmark::State& state) {
    const SavedChoices choices;
    int32_t value = 0;
    for (auto _ : state) ClientSaveData::PetBoostScroll.set(++value);
}
BENCHMARK(BM_SaveChoice)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
