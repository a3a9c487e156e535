/*
 * Implements three kinds of quest dungeon, which differ in their panel, in how an area starts and
 * in what they save into the field data. Each doInit creates its panel and then registers for the
 * result, which the shared base class handles. Only the kind with one boss steps in before that,
 * to fell the boss's companions.
 */
#include "client/modes/dungeons/QuestDungeonBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "engine/templates/Authored.h"
#include "messages/dungeons/DungeonResult.h"

namespace game {

AUTHORED(QuestDungeonBattleSceneParam, QuestDungeonSceneParam, vips)
AUTHORED(QuestDungeonDefenseBattleSceneParam, QuestDungeonSceneParam, totalTime, optional(vip),
         optional(vip2), optional(vip3), optional(vip4))
AUTHORED(QuestDungeonSingleBossBattleSceneParam, QuestDungeonSceneParam, optional(boss), clearBossHpRate,
         vips)

// --- Any ---

void QuestDungeonBattleSceneParam::doInit() {
    ui = createDungeonUI<QuestDungeonUI>();
    // doInit has to call this itself, here and in the other kinds, because the handler that leads
    // to OnGameResult is registered nowhere else.
    hearResult();
}
Routine QuestDungeonBattleSceneParam::doStartArea(int32_t area, NetMsg::AreaStartedNotify notify) {
    // Comes before the wait, so that the area's time limit runs on the panel from the start and
    // not only after the base routine has ended.
    if (ui) ui->startArea(area);
    co_await BattleSceneParam::doStartArea(area, notify);
}
void QuestDungeonBattleSceneParam::save(FieldData& data) const {
    BattleSceneParam::save(data);
    saveVips(data, false);
}

// --- Defence ---

void QuestDungeonDefenseBattleSceneParam::doInit() {
    ui = createDungeonUI<QuestDungeonDefenseUI>();
    hearResult();
}
Routine QuestDungeonDefenseBattleSceneParam::doStartArea(int32_t area, NetMsg::AreaStartedNotify notify) {
    // Only the first area has a ready start, timed by the tick from the server's message. The base
    // routine is not run here; the wait for one frame makes this function a coroutine.
    if (area == 0) showReadyStart(notify.startTick);
    co_await nextFrame();
}
void QuestDungeonDefenseBattleSceneParam::save(FieldData& data) const {
    BattleSceneParam::save(data);
    saveVips(data, true);
    dynamic_cast<QuestDungeonDefenseData&>(data).totalTime = totalTime;
}

// --- One boss ---

void QuestDungeonSingleBossBattleSceneParam::doInit() {
    ui = createDungeonUI<QuestDungeonSingleBossUI>();
    hearResult();
}

// When the boss is dead, his companions fall as well.
void QuestDungeonSingleBossBattleSceneParam::OnGameResult(const NetMsg::DungeonResult& result) {
    // With any other rate the boss can give up alive, so nobody is felled then. The same holds
    // when the player's team has not won.
    if (result.winTeamFlag == myTeamFlag() && clearBossHpRate == 0) {
        for (Entity& entity : simul()->world().getEntities()) {
            Monster* const monster = entity.asMonster();
            if (!monster || monster->teamFlag != 1) continue;
            monster->setCurHp(0);
            // A monster may have no view; then only its health is set.
            if (Combatant* const view = worldProxy()->findCombatant(*monster))
                view->dead(nullptr, false, false);
        }
    }
    // Comes last, since it starts the end of the battle, which stops all units.
    QuestDungeonSceneParam::OnGameResult(result);
}

void QuestDungeonSingleBossBattleSceneParam::save(FieldData& data) const {
    BattleSceneParam::save(data);
    saveVips(data, false);
    auto& dungeon = dynamic_cast<QuestDungeonSingleBossData&>(data);
    // An id of 0 stands for no boss. A boss without a uid text gets BOSSvip as its own through
    // uidOf.
    dungeon.bossId = boss ? uidOf(*boss, "BOSSvip") : 0;
    dungeon.clearBossHpRate = clearBossHpRate;
}

} // namespace game
