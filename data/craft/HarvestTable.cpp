/*
 * Combines the base values for a resource's level with the factors for the character's job level
 * into a cooltime and a chance. The job is the one that the resource names, so the same character
 * can fare differently at another kind of resource.
 */
#include "data/craft/HarvestTable.h"

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/craft/HarvestJobTable.h"
#include "data/craft/ResourceTable.h"
#include "data/csv/CSVCells.h"
#include "data/framework/Data.h"
#include "state/TeamInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

bool HarvestData::cells(CSVCells& c) {
    c(level);
    c(cooltime);
    c(prob);
    c(duration);
    return level != 0;
}

void HarvestData::sync(ISynchronizer& s) {
    s.sync("level", level);
    s.sync("cooltime", cooltime);
    s.sync("prob", prob);
    s.sync("duration", duration);
}

HarvestTable::CooltimeAndProbability HarvestTable::CalcCooltimeAndProbability(
    const TeamInfo& teamInfo, const ResourceData& resrcData) const {
    const int32_t jobLevel = teamInfo.team.GetJobLevel(resrcData.job);
    const HarvestData* const base = Get(resrcData.level);
    const HarvestJobData* const job = Data::LoadedTable<HarvestJobTable>().Get(jobLevel);
    // The last test also keeps the division below from dividing by 0.
    if (base && job && job->cooltimePower > 0) {
        // The factor 0.01 turns percent into a share: a cooltime of 10 with power 2 gives 5, and a
        // prob of 50 with power 1.2 gives 0.6.
        return {base->cooltime / job->cooltimePower, base->prob * job->probPower * 0.01f};
    }
    Logger::Error(
        format("[ERROR on CalcCooltimeAndProbability] "
               "teamId:{0} resrcData.id:{1} resrcLv:{2} job:{3} jobLv:{4} ",
               teamInfo.team.Id, resrcData.id, resrcData.level, resrcData.job, jobLevel));
    return {1, 0};
}

} // namespace game
