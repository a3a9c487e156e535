/*
 * Moves the spawn rules of one race on one field through table cells or a synchronizer. The
 * function cells serves both reading and writing, and c.reading() guards the steps that are for
 * reading alone. The order of its calls is the order of the columns, so a field added or moved
 * there changes the table's layout.
 */
#include "data/field/spawns/SpawnInfoData.h"

#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Times of the day in one cell: "0930;2100".
void timesCell(CSVCells& c, List<int32_t>& times) {
    List<std::string> texts;
    for (const int32_t time : times) {
        int32_t hour, min, sec;
        TimeUtil::SecsOfDayToHourMin(time, hour, min, sec);
        // 34200 seconds give hour 9 and minute 30, so 930, padded to "0930". Seconds within the
        // minute are lost.
        texts.edit().push_back(format("{0:0000}", hour * 100 + min));
    }
    c(texts);
    if (!c.reading()) return;
    // Emptied first, or the times read would be added to those already there.
    times = {};
    for (const std::string& text : texts) times.edit().push_back(TimeUtil::ParseHourMinToSeconds(text));
}

} // namespace

bool SpawnInfoData::cells(CSVCells& c) {
    c(fieldId);
    c(race);
    // Field and race make up the key, so a row that lacks either is turned down before an id is
    // built.
    if (fieldId.empty() || race == RaceType::None) return false;
    if (c.reading()) id = format("{0}.{1}", fieldId, race);
    c(clsType);
    c(groupId);
    c(level);
    c(dispName);
    c(spawnRange);
    c(moveAroundRange);
    c(sightRange);
    timesCell(c, spawnTimeInSecOfDay);
    c(respawndelayMin);
    c(respawndelayMax);
    c(pursuitRange);
    c(helpRange);
    c(partyExpRate);
    c(rewardDistributeType);
    c(rewardIds);
    Text oneMoreReward;
    c(oneMoreReward);
    // The extra column has no field of its own: its reward joins rewardIds, and an empty cell must
    // not add an empty id.
    if (!oneMoreReward.empty()) rewardIds.edit().push_back(oneMoreReward);
    c(rewardIdByDice);
    c(rewardIdsByRank);
    c(rankRewardCount);
    c(bonusExp, Amount::ZeroPoint);
    c(withSkill);
    c(legacyState);
    c.multi(buffs, 4, [&](SkillBuffUnit& buff) {
        c(buff.abilityType);
        c(buff.amount, Amount::ZeroPoint);
        // The result tells whether this buff holds anything.
        return !buff.empty();
    });
    return true;
}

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
    // The id is built in cells, which does not run on this path, so it has to be synced as well.
    s.sync("id", id);
}

} // namespace game
