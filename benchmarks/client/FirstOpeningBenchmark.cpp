#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <functional>

#include "benchmarks/support/PlayingClient.h"
#include "client/guild/window/GuildPage.h"
#include "client/net/NetMsgExtension.h"
#include "client/news/events/EventDataManager.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Window.h"
#include "core/text/Format.h"
#include "engine/loop/FrameLoop.h"
#include "messages/guild/GuildManagement.h"

namespace game {
namespace {

// The processor time of this thread in ms: others may be busy.
double processorTime() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// Pages of the guild's window open in there.
std::vector<std::string> windows() {
    std::vector<std::string> windows;
    for (const ComponentType* const type : ComponentTypes::all()) {
        const auto sample = type->make ? type->make() : nullptr;
        const bool opens =
            dynamic_cast<WidgetWindow*>(sample.get()) && !dynamic_cast<GuildPage*>(sample.get());
        if (opens) windows.push_back(type->name);
    }
    return windows;
}

// The event that a window shows.
std::any paramOf(const std::string& window) {
    const std::pair<const char*, EventDataType> shown[] = {
        {"BringBackWindow", EventDataType::BringBack},
        {"EventBattlePassWindow", EventDataType::BattlePass},
        {"RandomPickWindow", EventDataType::EventGame_RandomPick}};
    for (const auto& [name, type] : shown) {
        for (const auto& event : EventDataManager::Instance->getEventDataList()) {
            if (window == name && event->eventType == type) return event->eventId;
        }
    }
    return {};
}

struct Opening {
    std::string window;
    double time = 0; // ms
};

double frameTime(const std::function<void()>& before = {}) {
    const double start = processorTime();
    if (before) before();
    FrameLoop::step(1 / 60.0f);
    return processorTime() - start;
}

// What the longest frame takes beyond one without a window. The server answers in the first ones.
Opening open(const std::string& window) {
    const double idle = std::min(frameTime(), frameTime());
    double longest = frameTime([&] { WindowManager::open(window, true, paramOf(window)); });
    for (int frame = 0; frame < 10; ++frame) longest = std::max(longest, frameTime());
    CloseBtn::Clear();
    WindowManager::close();
    FrameLoop::step(1 / 60.0f);
    return {window, longest - idle};
}

// Level, equipment and a guild. Then he signs in anew, so that he has seen no window yet.
void prepare(PlayingClient& client) {
    client.start();
    const auto context = std::make_shared<TestScenarioContext>();
    context->testLevel = 30;
    client.run("TestScenario_GetReady", context);
    NetMsg::GuildCreate founding;
    founding.name = "Owls";
    founding.mark = 7;
    NetMsgExtension::Request(founding);
    for (int frame = 0; frame < 60; ++frame) FrameLoop::step(1 / 60.0f);
    client.end();
    client.start();
    for (int frame = 0; frame < 60; ++frame) FrameLoop::step(1 / 60.0f);
}

// A player opens each window for the first time, which may take 16 ms. Tells what the slowest one took, and
// which ones are slowest.
void BM_FirstOpenings(benchmark::State& state) {
    PlayingClient client;
    prepare(client);
    std::vector<Opening> openings;
    for (auto _ : state) {
        for (const std::string& window : windows()) openings.push_back(open(window));
        std::ranges::sort(openings, std::greater(), &Opening::time);
        state.SetIterationTime(openings.front().time / 1e3);
    }
    std::string slowest;
    for (std::size_t i = 0; i < 8; ++i)
        slowest += format("{0} {1:F1} ", openings[i].window, openings[i].time);
    state.SetLabel(slowest);
    state.counters["windows"] = static_cast<double>(openings.size());
}
BENCHMARK(BM_FirstOpenings)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
