/*
 * Runs the rules of a team arena: where members start, what a kill brings and who counts as a
 * friend. A kill is looked up with FindMonsterKillBuff, and the list found can go to
 * GetRandomBuff, which narrows it to one buff. TeamArenaData has no sync of its own, so
 * MobaData::sync carries its three fields too.
 */
#include "data/field/kinds/MobaData.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "core/containers/RandomPicks.h"
#include "core/math/PlaneGeometry.h"
#include "core/random/MersenneTwister.h"
#include "core/time/TimeUtil.h"
#include "sync/ISynchronizer.h"

namespace game {

void MobaSkillBuffUnit::sync(ISynchronizer& s) {
    s.syncenum("buffType", buffType);
    SkillBuffUnit::sync(s);
}

void MobaSkillBuffList::sync(ISynchronizer& s) {
    s.sync("monsterUid", monsterIds);
    s.sync("buff", buffs);
    s.sync("duration", duration);
    s.sync("isTeamBuff", isTeamBuff);
}

int64_t TeamArenaData::GetGameDuration() const {
    return TimeUtil::SecondsToTicks(playTimeLimitInSec);
}

Vector3 TeamArenaData::teamSpawnPoint(int32_t teamFlag, int32_t idx) const {
    const NpcPointData* const area =
        ContainerExtention::Get(findNpcs(NpcType::CastleBattleStartArea), teamFlag);
    if (!area) return getCenterPos().pos;
    // A circle cannot be shared out among zero members, so without a member count everybody starts
    // at the area's own position.
    if (maxTeamMemberCount <= 0) return area->pos;
    return MathHelper::getPointOnCircle(area->pos, 3, idx, maxTeamMemberCount);
}

MobaSkillBuffList MobaData::GetRandomBuff(const MobaSkillBuffList& src) {
    // The result holds exactly one buff and no monster ids, so it cannot be matched to a kill
    // again.
    return {ContainerExtention::Pick(src.buffs, MersenneTwister::instance), src.duration, src.isTeamBuff};
}

const MobaSkillBuffList* MobaData::FindMonsterKillBuff(uint64_t monsterUid) const {
    const auto found = std::ranges::find_if(monsterBuffs, [&](const MobaSkillBuffList& buff) {
        return std::ranges::find(buff.monsterIds, monsterUid) != buff.monsterIds.end();
    });
    // The pointer leads into monsterBuffs and must not outlive a change of that list. If two
    // entries name the same monster, the first wins.
    return found == monsterBuffs.end() ? nullptr : &*found;
}

Relation MobaData::getRelation(const Monster& m1, const Monster& m2) const {
    // Both must be ownerless for the shortcut. Two ownerless monsters are friends even with
    // different teams, but if one has owner 7, the teams decide.
    const auto isOnItsOwn = [](const Monster& m) { return !m.isPlayer() && m.ownerId() == 0; };
    return isOnItsOwn(m1) && isOnItsOwn(m2) ? Relation::Friend : getRelationByTeam(m1, m2);
}

void MobaData::sync(ISynchronizer& s) {
    FieldData::sync(s);
    s.sync("monsterBuffs", monsterBuffs);
    s.sync("maxTeamMemberCount", maxTeamMemberCount);
    s.sync("scorePerTurretKill", scorePerTurretKill);
    s.sync("scorePerPlayerKill", scorePerPlayerKill);
    s.sync("playTimeLimitInSec", playTimeLimitInSec);
    s.sync("startDelayInSec", startDelayInSec);
}

} // namespace game
