#include <benchmark/benchmark.h>

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Authored.h"

namespace game {
namespace {

// A kind of battle with as many messages as the largest has.
class BusyBattle : public FieldBattleSceneParam {
public:
    int64_t heard = 0;

    BusyBattle() {
        addMsgHandler<NetMsg::AreaPreparedNotify>([this](const auto&) { ++heard; });
        addMsgHandler<NetMsg::AreaStartedNotify>([this](const auto& notify) { heard += notify.area; });
        addMsgHandler<NetMsg::AreaEndedNotify>([this](const auto&) { ++heard; });
        addMsgHandler<NetMsg::StartArea::Result>([this](const auto&) { ++heard; });
        addMsgHandler<NetMsg::EndAreaRequest::Result>([this](const auto&) { ++heard; });
    }
};

// From the battle controller's call to the battle's handler. At most 0.1 µs.
void BM_SceneMessage(benchmark::State& state) {
    BusyBattle battle;
    NetMsg::AreaStartedNotify notify;
    notify.area = 1;
    const NetMsgResult& message = notify;
    for (auto _ : state) battle.onMsg(message);
    if (battle.heard != static_cast<int64_t>(state.iterations())) state.SkipWithError("not heard");
}
BENCHMARK(BM_SceneMessage);

} // namespace
} // namespace game
