/*
 * Works out levels, respawn times and relations for the global team arena. A team's level is not
 * stored here: it is derived from the exp passed in by searching turretUpgradeInfo, and the
 * progress within a level follows from that level and the row after it. Because the search stops
 * at the first higher threshold, the rows must stay sorted by exp.
 */
#include "data/field/kinds/GlobalMobaData.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "core/containers/RandomPicks.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/random/MersenneTwister.h"
#include "core/time/TimeUtil.h"
#include "data/locks/ContentLockType.h"
#include "sync/ISynchronizer.h"

namespace game {

void LvUpgradeInfo::sync(ISynchronizer& s) {
    s.sync("towerHPBuffAmount", towerHPBuffAmount);
    s.sync("exp", exp);
    s.sync("minionRegenTime", minionRegenTime);
    s.sync("minionRaceType", minionSpawnData);
}

int64_t GlobalMobaMonsterSpawnInfo::GetRespawnTimeByGrade(int32_t grade) const {
    // With the default values grade 3 gives 10 - 2 * 3 = 4 seconds; grade 5 would give 0 and is
    // held at the minimum of 2.
    const float reduced = maxRespawnTimeInSec - respawnReductionAmountInSec * static_cast<float>(grade);
    return static_cast<int64_t>(std::max(reduced, minRespawnTimeInSec));
}

void GlobalMobaMonsterSpawnInfo::sync(ISynchronizer& s) {
    s.sync("exp", exp);
    s.sync("respawnReductionIntervalInSec", respawnReductionIntervalInSec);
    s.sync("respawnReductionAmountInSec", respawnReductionAmountInSec);
    s.sync("maxRespawnTimeInSec", maxRespawnTimeInSec);
    s.sync("minRespawnTimeInSec", minRespawnTimeInSec);
}

Vector3 GlobalMobaData::GetTeamSpawnPoint(int32_t teamFlag) const {
    return teamSpawnPoint(teamFlag, MersenneTwister::Range(0, maxTeamMemberCount));
}

const MobaSkillBuffList* GlobalMobaData::pickDropBoxBuff() const {
    if (dropBoxBuffs.empty()) return nullptr;
    return &ContainerExtention::Pick(dropBoxBuffs, MersenneTwister::instance);
}

const LvUpgradeInfo* GlobalMobaData::GetNextLvUpgradeInfo(int32_t curUpgrade) const {
    // A level of -1, which GetTeamLevel gives without levels, becomes index 0 here.
    const std::size_t next = static_cast<std::size_t>(curUpgrade) + 1;
    return next < turretUpgradeInfo.size() ? &turretUpgradeInfo[next] : nullptr;
}

int32_t GlobalMobaData::GetTeamLevel(float exp) const {
    // With thresholds 0, 100 and 250, an exp of 120 stops at index 2 and gives level 1; an exp of
    // 250 finds nothing higher and gives the last level, 2.
    const int32_t next = ContainerExtention::IndexOf2(
        turretUpgradeInfo, [&](const LvUpgradeInfo& level) { return level.exp > exp; });
    if (next < 0) return static_cast<int32_t>(turretUpgradeInfo.size()) - 1;
    // Below the first threshold the search stops at 0, and the clamp keeps the level at 0 instead
    // of -1.
    return std::max(next - 1, 0);
}

float GlobalMobaData::GetNeededExp(int32_t lv) const {
    // Negative levels are caught here because GetNextLvUpgradeInfo accepts -1, after which the
    // index lv below would lie outside the list.
    const LvUpgradeInfo* const next = lv < 0 ? nullptr : GetNextLvUpgradeInfo(lv);
    return next ? next->exp - turretUpgradeInfo[lv].exp : 1;
}

float GlobalMobaData::GetCurrentLevelExp(float exp) const {
    const int32_t level = GetTeamLevel(exp);
    if (level < 1) return exp;
    return GetNextLvUpgradeInfo(level) ? exp - turretUpgradeInfo[level].exp : 1;
}

int64_t GlobalMobaData::GetSpawnCooldownByGrade(int32_t grade) const {
    return mobaMonsterSpawnInfo->GetRespawnTimeByGrade(grade);
}

DateTimeOffset GlobalMobaData::GetNextSpawnReduceTick(const DateTimeOffset& now) const {
    return now + TimeUtil::SecondsToTicks(mobaMonsterSpawnInfo->respawnReductionIntervalInSec);
}

Relation GlobalMobaData::getRelation(const Monster& m1, const Monster& m2) const {
    const auto isDropBox = [](const Monster& m) { return m.teamFlag == MonsterTeamFlagType::DropBox; };
    const bool isBoxAmongMonsters = (isDropBox(m1) || isDropBox(m2)) && !m1.isPlayer() && !m2.isPlayer();
    // A box and a monster are friends whatever their teams; as soon as a player is involved, the
    // team rule decides.
    return isBoxAmongMonsters ? Relation::Friend : getRelationByTeam(m1, m2);
}

bool GlobalMobaData::CheckContentLock(ContentLockType type) const {
    return type != ContentLockType::Chat;
}

void GlobalMobaData::sync(ISynchronizer& s) {
    FieldData::sync(s);
    s.sync("dropBoxBuffs", dropBoxBuffs);
    s.sync("turretUpgradeInfo", turretUpgradeInfo);
    s.sync("maxTeamMemberCount", maxTeamMemberCount);
    s.sync("playTimeLimitInSec", playTimeLimitInSec);
    s.sync("startDelayInSec", startDelayInSec);
    s.sync("dropBoxRegenTimeInSec", dropBoxRegenTimeInSec);
    s.sync("mobaMonsterSpawnInfo", mobaMonsterSpawnInfo);
}

} // namespace game
