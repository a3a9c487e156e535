// What windows, frames and messages ask again and again about locks and events.
#include <benchmark/benchmark.h>

#include "client/app/modules/ModuleManager.h"
#include "client/net/GameClient.h"
#include "client/news/ContentsLockManager.h"
#include "client/news/ForcedAppUpdateManager.h"
#include "client/news/NoticeDataManager.h"
#include "client/news/PeriodItemManager.h"
#include "client/news/events/EventDataManager.h"
#include "client/news/events/EventGameManager.h"
#include "client/news/events/GlobalDropManager.h"
#include "client/news/events/SpecialInfoManager.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "messages/login/Ping.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

class Handler : public EventDataHandlerBase {
    void OnEventActivated() override {}
    void OnEventDeactivated() override {}
    void OnEventInfoChanged() override {}
};

// Asks whether a content is locked. It may take 50 ns.
void BM_IsLocked(benchmark::State& state) {
    ContentsLockManager locks;
    for (auto _ : state) benchmark::DoNotOptimize(ContentLocks::get().isLock(ContentLockType::Craft, false));
}
BENCHMARK(BM_IsLocked);

// 50 of them, at most 20 us.
void BM_CheckEventHandlers(benchmark::State& state) {
    EventDataHandlerList<EventDataHandlerBase> handlers(
        [](EventDataType) { return std::make_shared<Handler>(); });
    std::vector<std::shared_ptr<EventDataInfo>> events;
    for (uint64_t id = 1; id <= 50; ++id) {
        events.push_back(std::make_shared<EventDataInfo>());
        events.back()->eventId = id;
        events.back()->endTime = 1000;
    }
    for (auto _ : state) handlers.Update(events, 500);
}
BENCHMARK(BM_CheckEventHandlers);

// A message that is for none of the modules that hear of locks and events: at most 200 ns for all.
void BM_UnconcerningMessage(benchmark::State& state) {
    const SampleData data;
    Scenes::clear();
    GameClient& client = GameClient::CreateTestGameClient();
    GameClient::Instance = &client;
    auto* const starter = SceneObject::create("starter")->add<Component>();
    const auto add = [&](auto... routines) { (starter->start(std::move(routines)), ...); };
    add(ModuleManager::AddModule<ContentsLockManager>(), ModuleManager::AddModule<EventDataManager>(),
        ModuleManager::AddModule<EventGameManager>(), ModuleManager::AddModule<ForcedAppUpdateManager>(),
        ModuleManager::AddModule<GlobalDropManager>(), ModuleManager::AddModule<NoticeDataManager>(),
        ModuleManager::AddModule<PeriodItemManager>(), ModuleManager::AddModule<SpecialInfoManager>());
    const NetMsg::Ping::Result message;
    for (auto _ : state) client.OnMsg(message);
    ModuleManager::Release();
    Scenes::clear();
    FrameLoop::step(0);
}
BENCHMARK(BM_UnconcerningMessage);

} // namespace
} // namespace game
