#include "data/field/spawns/SpawnInfoData.h"

#include "sync/ISynchronizer.h"

namespace game {

void SpawnInfoData::sync(ISynchronizer& s) {
    s.sync("fieldId", fieldId);
    s.sync("race", race);
    s.syncenum("clsType", clsType);
    s.sync("groupId", groupId);
    s.sync("level", level);
    s.sync("dispName", dispName);
    s.sync("spawnRange", spawnRange);
    s.sync("moveAroundRange", moveAroundRange);
    s.sync("sightRange", sightRange);
    s.sync("respawndelayMin", respawndelayMin);
    s.sync("respawndelayMax", respawndelayMax);
    s.sync("pursuitRange", pursuitRange);
    s.sync("helpRange", helpRange);
    s.sync("partyExpRate", partyExpRate);
    s.syncenum("rewardDistributeType", rewardDistributeType);
    s.sync("rewardIds", rewardIds);
    s.sync("rewardIdByDice", rewardIdByDice);
    s.sync("rewardIdsByRank", rewardIdsByRank);
    s.sync("rankRewardCount", rankRewardCount);
    s.sync("bonusExp", bonusExp);
    s.sync("withSkill", withSkill);
    s.syncenum("legacyState", legacyState);
    s.sync("buffs", buffs);
    s.sync("id", id);
}

} // namespace game
