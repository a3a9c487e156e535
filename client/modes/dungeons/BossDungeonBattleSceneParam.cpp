/*
 * Runs the scene of a boss dungeon in which several players fight together. Death and revival
 * share watching_: the fall of the main target starts a view of another player, and the hero's
 * revival stops it.
 */
#include "client/modes/dungeons/BossDungeonBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/NetMsgExtension.h"
#include "data/field/kinds/DungeonData.h"
#include "engine/templates/Authored.h"
#include "messages/dungeons/BossDungeon.h"
#include "messages/rooms/DungeonQueue.h"

namespace game {

using namespace NetMsg;

AUTHORED(BossDungeonBattleSceneParam, BattleSceneParam, dayOfWeek, limitLevels, achievementType)

void BossDungeonBattleSceneParam::doInit() {
    begin<BossDungeon_Result>(DungeonUI::entrance(battleType()));
}

void BossDungeonBattleSceneParam::doStart() {
    hideUntilStart();
    checkDeadHero();
}

void BossDungeonBattleSceneParam::onMonsterDie(Monster& monster, uint64_t) {
    hideFallenHero(monster);
    // A watch that still runs is kept, so a further death doesn't start a second one.
    if (isMainTarget(monster) && !watching_) {
        watching_ = C(watchOtherPlayer([](const Monster& each) { return each.isPlayer(); }));
    }
}

void BossDungeonBattleSceneParam::onMonsterRevive(Monster& monster) {
    // Only the hero's own revival ends the watch, and it ends before the base class handles the
    // revival.
    if (worldProxy() && worldProxy()->isHero(&monster)) watching_.stop();
    BattleSceneParam::onMonsterRevive(monster);
}

void BossDungeonBattleSceneParam::save(FieldData& data) const {
    BattleSceneParam::save(data);
    // The cast is to a reference, so data of another kind throws std::bad_cast.
    auto& dungeon = dynamic_cast<BossDungeonData&>(data);
    dungeon.dayOfWeek = dayOfWeek;
    dungeon.limitLevels = limitLevels;
    dungeon.achievementType = achievementType;
}

Routine BossDungeonBattleSceneParam::initTest(std::string fieldId) {
    DungeonQueue_Enqueue request;
    request.dungeonId = fieldId;
    co_await NetMsgExtension::RequestRoutine(request, {});
}

} // namespace game
