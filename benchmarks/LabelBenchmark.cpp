#include "engine/ui/Label.h"

#include <benchmark/benchmark.h>

#include "core/text/Format.h"
#include "engine/objects/SceneObject.h"

namespace game {
namespace {

// What a stranger writes must not stop the game: ten times as much takes ten times as long.
void BM_ReadAnyText(benchmark::State& state, std::string_view word) {
    std::string text;
    while (text.size() < static_cast<std::size_t>(state.range(0))) text += word;
    SceneObject* const object = SceneObject::create("label");
    auto* const label = object->add<Label>();
    int number = 0;
    for (auto _ : state) {
        label->setText(text + toText(++number)); // each another one: what was measured is remembered
        benchmark::DoNotOptimize(label->preferredHeight());
    }
    object->destroyNow();
}
BENCHMARK_CAPTURE(BM_ReadAnyText, tags, "<color=red>a")
    ->Arg(100'000)
    ->Arg(1'000'000)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BM_ReadAnyText, angles, "<")->Arg(100'000)->Arg(1'000'000)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
