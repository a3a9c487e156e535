// Lists measure each line of chat before they show any.
#include <benchmark/benchmark.h>

#include "client/social/chat/ChatLog.h"
#include "client/social/lines/ChatLogWidget.h"
#include "engine/device/Folders.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// A new line each time: 20 µs at most.
void BM_MeasureChatLine(benchmark::State& state) {
    const SampleData data;
    Folders::program = sampleDataDir().parent_path();
    SceneObject* const canvas = SceneObject::create("canvas");
    canvas->need<Canvas>();
    auto& widget = *Templates::make<ChatLogWidget>("Ui/Widgets/ChatLogWidget", canvas);
    ChatLog line;
    line.senderId = 7;
    int64_t number = 0;
    for (auto _ : state) {
        line._cachedSize = {};
        line.msg =
            "Line " + std::to_string(++number) + ": we meet at the gate as soon as the sun is up again.";
        benchmark::DoNotOptimize(widget.getSize(&line));
    }
    Scenes::clear();
}
BENCHMARK(BM_MeasureChatLine)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
