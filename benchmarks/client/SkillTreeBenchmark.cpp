#include <benchmark/benchmark.h>

#include "benchmarks/support/SignedIn.h"
#include "client/skills/tree/SkillTreePanelWidget.h"
#include "client/ui/windows/Window.h"
#include "engine/loop/FrameLoop.h"

namespace game {
namespace {

// All that a class can learn is drawn anew, as after each change of the character. Each icon is locked behind
// another skill, so all its rules are looked up.
void BM_RedrawOf60Skills(benchmark::State& state) {
    const SignedIn signedIn;
    auto* const tree =
        Templates::make<SkillTreePanelWidget>("Ui/SkillTrees/SkillTreePanel_Crusader", nullptr);
    const std::vector<Ref<SkillTreeIcon>> samples = tree->icons;
    while (tree->icons.size() < 60) {
        const SkillTreeIcon& sample = *samples[tree->icons.size() % samples.size()];
        tree->icons.push_back(Templates::copy(*sample.object(), tree->object())->get<SkillTreeIcon>());
    }
    tree->Init(mine().raceType(), nullptr, nullptr);
    FrameLoop::step(1 / 60.0f);
    for (auto _ : state) tree->DoInvalidate();
}
BENCHMARK(BM_RedrawOf60Skills)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
