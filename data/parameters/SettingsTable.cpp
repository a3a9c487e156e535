/*
 * Answers what a level step costs, what all steps up to a level cost together, and how many boss
 * rewards a rank gets. Step costs are read straight from the lists, while the totals come from
 * running sums derived from them. Those sums are rebuilt after each read and after loading, so
 * that they match the lists.
 */
#include "data/parameters/SettingsTable.h"

#include <cmath>
#include <cstdint>
#include <numeric>

#include "core/containers/ContainerExtention.h"
#include "core/math/ToInteger.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Entry i is the sum of points 0 to i: {5, 10, 20} becomes {5, 15, 35}. The adding is done in
// int32_t, so a whole list must sum to less than its limit.
std::vector<int32_t> runningTotals(const List<int32_t>& points) {
    std::vector<int32_t> totals(points.size());
    std::partial_sum(points.begin(), points.end(), totals.begin());
    return totals;
}

} // namespace

// The level stepped up from is the index. Past the last entry the result is INT32_MAX, a price
// that no int32_t balance exceeds, so callers need no separate check for the top level.
int32_t SettingsTable::getReqPointToUpgrade(const List<int32_t>& list, int32_t level) {
    return ContainerExtention::Get(list, level, INT32_MAX);
}

int32_t SettingsTable::getReqJob(std::string_view type, int32_t level) const {
    if (type == "job") return getReqPointToUpgrade(job, level);
    if (type == "jobassist") return getReqPointToUpgrade(jobassist, level);
    return INT32_MAX;
}

int32_t SettingsTable::getReqJobGold(std::string_view type, int32_t level) const {
    if (type == "job") return getReqPointToUpgrade(jobgold, level);
    if (type == "jobassist") return getReqPointToUpgrade(jobassistgold, level);
    return INT32_MAX;
}

// An unknown type gives 0 here, as nothing was spent on it, but INT32_MAX in the cost lookups
// above.
int32_t SettingsTable::getTotalUsedJob(std::string_view type, int32_t level) const {
    if (type == "job") return getTotalUsed(job, accumedJob, level);
    if (type == "jobassist") return getTotalUsed(jobassist, accumedJobAssist, level);
    return 0;
}

// The sum that ends at index level - 1 covers the steps from 0 up to that level. With steps {5,
// 10, 20}, level 2 reads index 1 and gives 15; level 0 has no entry and gives 0.
int32_t SettingsTable::getTotalUsed(const List<int32_t>& points, const std::vector<int32_t>& accumed,
                                    int32_t level) const {
    return ContainerExtention::Get(isBuiltAccumed ? accumed : runningTotals(points), level - 1);
}

int32_t SettingsTable::getFieldBossRewardCountByRank(int32_t total, int32_t rank) const {
    const float share = ContainerExtention::Get(fieldBossRewardByRank, rank);
    return toInteger<int32_t>(std::nearbyint(share * static_cast<float>(total))); // halves to the even one
}

void SettingsTable::buildAccumedList() {
    accumedSkill = runningTotals(skill);
    accumedJob = runningTotals(job);
    accumedJobAssist = runningTotals(jobassist);
    accumedMastery = runningTotals(mastery);
    isBuiltAccumed = true;
}

void SettingsTable::doSync(ISynchronizer& s) {
    s.sync("priceTypeToFamilyPropose", priceTypeToFamilyPropose);
    s.sync("crystalToFamilyDivorce", crystalToFamilyDivorce);
    s.sync("crystalToFamilyLeave", crystalToFamilyLeave);
    s.sync("crystalToReviveHere", crystalToReviveHere);
    s.sync("crystalToResetMastery", crystalToResetMastery);
    s.sync("fieldBossRewardByRank", fieldBossRewardByRank);
    s.sync("skillgold", skillgold);
    s.sync("skill", skill);
    s.sync("job", job);
    s.sync("jobgold", jobgold);
    s.sync("jobassist", jobassist);
    s.sync("jobassistgold", jobassistgold);
    s.sync("mastery", mastery);
    s.sync("masterygold", masterygold);
    // This has to follow the lists above, which are only filled by then. Writing leaves them as
    // they were, so the sums stay valid.
    if (s.reading()) buildAccumedList();
}

} // namespace game
