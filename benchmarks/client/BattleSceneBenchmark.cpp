/*
 * Times how a battle scene passes a message to the handler registered for its type, with three
 * handlers to choose from.
 */
#include <benchmark/benchmark.h>

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "engine/objects/SceneObject.h"

namespace game {
namespace {

class BusyBattle : public FieldBattleSceneParam {
public:
    int64_t heard = 0;

    BusyBattle() {
        addMsgHandler<NetMsg::AreaPreparedNotify>([this](const auto&) { ++heard; });
        addMsgHandler<NetMsg::AreaStartedNotify>([this](const auto& notify) { heard += notify.area; });
        addMsgHandler<NetMsg::AreaEndedNotify>([this](const auto&) { ++heard; });
    }
};

// Leads a message from the battle controller's call to the battle's handler. It may take 0.1 µs.
void BM_SceneMessage(benchmark::State& state) {
    auto& battle = *SceneObject::create("battle")->add<BusyBattle>();
    NetMsg::AreaStartedNotify notify;
    notify.area = 1;
    // The base type hides the message's own type from the call, so onMsg has to find the handler
    // at run time.
    const NetMsgResult& message = notify;
    for (auto _ : state) battle.onMsg(message);
    // The handler adds area, which is 1, so the sum equals the number of calls.
    if (battle.heard != static_cast<int64_t>(state.iterations())) state.SkipWithError("not heard");
    battle.object()->destroyNow();
}
BENCHMARK(BM_SceneMessage);

} // namespace
} // namespace game
