/*
 * Leads the hero along the way of the person he escorts. doStart turns the path of the first
 * protected unit into shared path data and gives it to the hero; onQuestActionUpdate then walks
 * him along it whenever he is idle and finds no enemy. Without such a path he only fights.
 */
#include "client/modes/dungeons/QuestDungeonEscortBattleSceneParam.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "client/battle/control/quests/QuestFights.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/modes/dungeons/PathPointPathData.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(QuestDungeonEscortBattleSceneParam, QuestDungeonSceneParam, optional(vip), optional(vip1),
         optional(vip2), optional(vip3))

void QuestDungeonEscortBattleSceneParam::doInit() {
    ui = createDungeonUI<QuestDungeonEscortUI>();
    hearResult();
}

// The path points are offsets from where the unit spawns, so its position is added to each. A
// spawn at (10, 0, 5) with an offset of (0, 0, 8) gives (10, 0, 13). The route is empty when the
// spawn is not found, has no position or has no points.
static std::vector<Vector3> routeOf(const QuestDungeonEscortData& field) {
    const uint64_t vipId = field.vipIds.empty() ? 0 : field.vipIds[0];
    const auto found =
        std::ranges::find_if(field.spawns, [&](const auto& spawn) { return spawn->monsterUid == vipId; });
    std::vector<Vector3> route;
    if (found == field.spawns.end() || !(*found)->pos.present()) return route;
    const Vector3 start = (*found)->pos->ToVector3();
    for (const Vec3& point : (*found)->pathPoints) route.push_back(start + point.ToVector3());
    return route;
}

void QuestDungeonEscortBattleSceneParam::doStart() {
    const auto* const field = getData<QuestDungeonEscortData>();
    auto route = field ? routeOf(*field) : std::vector<Vector3>();
    // PathPointPathData needs at least one point, so an empty route becomes null and not an empty
    // path.
    pathData = route.empty() ? nullptr : std::make_shared<PathPointPathData>(std::move(route));
    if (pathData && hero()) hero()->SetPathData(pathData);
}

HeroBehaviour::Status QuestDungeonEscortBattleSceneParam::onQuestActionUpdate(Monster& hero,
                                                                              SkillUseHandler& useHandler,
                                                                              bool isIdle) {
    // While he is busy or has a target he is left alone, so that a walking order doesn't break off
    // his fight.
    if (!isIdle || hero.mainTarget()) return HeroBehaviour::Status::Processing;
    // Enemies come before the way: he walks on only when none is found.
    if (Monster* const enemy = QuestBehaviour_HuntMonster::findTarget(hero, {})) {
        useHandler.SetMainTarget(hero, enemy);
    } else if (pathData) {
        // The optional can be read without a check, because the path made in doStart gives a point
        // on every call, the last one at the end of the way.
        useHandler.moveTo(hero, *pathData->GetNextPosition(hero.getPos()), 1, true);
    }
    return HeroBehaviour::Status::Processing;
}

void QuestDungeonEscortBattleSceneParam::save(FieldData& data) const {
    BattleSceneParam::save(data);
    // The order counts: routeOf takes the first saved id as the one whose path leads.
    saveVips(data, true);
}

} // namespace game
