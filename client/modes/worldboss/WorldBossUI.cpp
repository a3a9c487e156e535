/*
 * Shows the countdown to the start of a world boss fight, then the time left in it. Both ends are
 * fixed once in init, and onFrame compares them with the game's clock. StartGame and EndGame move
 * the step, which decides the visible timer; after the end there is none.
 */
#include "client/modes/worldboss/WorldBossUI.h"

#include "battle/params/DungeonKinds.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/modes/DamageRankingWidget.h"
#include "core/time/GameTime.h"
#include "data/field/kinds/WorldBossData.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(WorldBossUI, DungeonUI, readyTimer, playTimer, damageRankWidget)

void WorldBossUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    const auto* const param = dynamic_cast<const WorldBossBattleParam*>(simulation.param.get());
    // Parameters of another kind, or none, give a start at tick 0.
    startTick_ = param ? param->battleStartTick : 0;
    endTick_ = startTick_ + GameTime::SecondToTicks(WorldBossData::BATTLE_DURATION);
    onFrame();
}

void WorldBossUI::onFrame() {
    readyTimer->object()->setActive(step_ == Step::Ready);
    playTimer->object()->setActive(step_ == Step::Playing);
    const int64_t now = GameTime::GetGameTick();
    readyTimer->SetRemainTime(startTick_, now, LocalStringMgr::getString("WorldBossUI", "start_remain_time"));
    playTimer->SetRemainTime(endTick_, now);
}

} // namespace game
