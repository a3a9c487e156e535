/*
 * Reads the monster groups of the tower from CSV cells, draws monsters from them and checks their
 * races. A group takes its id first and then one spawn row per line, and both readers return false
 * as soon as their leading value is unset. The check looks into the character data, so that must
 * be loaded before it runs.
 */
#include "data/modes/InfTowerSpawnInfoTable.h"

#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "data/csv/CSVCells.h"
#include "data/framework/Data.h"
#include "sync/ISynchronizer.h"

namespace game {

bool InfTowerSpawnInfo::cells(CSVCells& c) {
    c(race);
    // The race decides whether there is a row at all, so it is tested before the other cells are
    // taken.
    if (race == RaceType::None) return false;
    c(clsType);
    c(level);
    c(dispName);
    c(spawnRange);
    c(moveAroundRange);
    c(sightRange);
    c(respawndelayMin);
    c(respawndelayMax);
    c(pursuitRange);
    c(helpRange);
    c(rewardIds);
    c(rewardIdByDice);
    c(rewardIdsByRank);
    c(rankRewardCount);
    c(bonusExp, Amount::ZeroPoint);
    c(withSkill);
    c(legacyState);
    // The buffs are pairs of ability and amount at the end of the row. An empty ability ends them
    // before its amount is read, so the cell order must stay as it is.
    c.rest(buffs, [&](SkillBuffUnit& buff) {
        c(buff.abilityType);
        if (buff.empty()) return false;
        c(buff.amount, Amount::ZeroPoint);
        return true;
    });
    return true;
}

void InfTowerSpawnInfo::sync(ISynchronizer& s) {
    s.sync("race", race);
    s.syncenum("clsType", clsType);
    s.sync("level", level);
    s.sync("dispName", dispName);
    s.sync("spawnRange", spawnRange);
    s.sync("moveAroundRange", moveAroundRange);
    s.sync("sightRange", sightRange);
    s.sync("respawndelayMin", respawndelayMin);
    s.sync("respawndelayMax", respawndelayMax);
    s.sync("pursuitRange", pursuitRange);
    s.sync("helpRange", helpRange);
    s.sync("rewardIds", rewardIds);
    s.sync("rewardIdByDice", rewardIdByDice);
    s.sync("rewardIdsByRank", rewardIdsByRank);
    s.sync("rankRewardCount", rankRewardCount);
    s.sync("bonusExp", bonusExp);
    s.sync("withSkill", withSkill);
    s.syncenum("legacyState", legacyState);
    s.sync("buffs", buffs);
}

const InfTowerSpawnInfo* InfTowerSpawnInfoData::Pick(MersenneTwister& random) const {
    // The size test comes first because a draw needs at least one row. With 4 rows the index runs
    // from 0 to 3.
    return infos.empty() ? nullptr : &infos[random.Next(static_cast<int32_t>(infos.size()))];
}

bool InfTowerSpawnInfoData::cells(CSVCells& c) {
    c(groupId);
    if (groupId < 1) return false;
    c.lines(infos);
    return true;
}

void InfTowerSpawnInfoData::sync(ISynchronizer& s) {
    s.sync("groupId", groupId);
    s.sync("infos", infos);
}

// Goes through the rows of every group and logs those whose race has no character data, without
// stopping at the first. The result is true either way.
bool InfTowerSpawnInfoTable::CheckTableError() const {
    for (const InfTowerSpawnInfoData* group : GetAll()) {
        for (const InfTowerSpawnInfo& info : group->infos) {
            if (Data::GetChrData(info.race)) continue;
            Logger::Error(format("[InfTowerSpawnTable] chrData is not exist. GroupId:{0} RaceType:{1}",
                                 group->groupId, info.race.rtype()));
        }
    }
    return true;
}

} // namespace game
