#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"
#include "data/rewards/PriceInfo.h"

namespace game {

// What families, revival and the levels of skills, jobs and masteries cost.
class SettingsTable : public KeyValueTable {
public:
    PriceInfo priceTypeToFamilyPropose = {RewardType::Gold, 15000000};
    PriceInfo crystalToFamilyDivorce = {RewardType::Crystal, 10000};
    PriceInfo crystalToFamilyLeave = {RewardType::Crystal, 10000};
    int32_t crystalToReviveHere = 30;
    int32_t crystalToResetMastery = 30;
    List<float> fieldBossRewardByRank; // the share of the best in the rewards, of the second and so on

    // What the step from each level to the next costs, from level 0 on: points and gold.
    List<int32_t> skillgold;
    List<int32_t> skill;
    List<int32_t> job; // the main job
    List<int32_t> jobgold;
    List<int32_t> jobassist;
    List<int32_t> jobassistgold;
    List<int32_t> mastery;
    List<int32_t> masterygold;

    JSON_MEMBERS(priceTypeToFamilyPropose, crystalToFamilyDivorce, crystalToFamilyLeave, crystalToReviveHere,
                 crystalToResetMastery, fieldBossRewardByRank, skillgold, skill, job, jobgold, jobassist,
                 jobassistgold, mastery, masterygold)

    // What the step up from a level costs, INT32_MAX when there is none. The type is "job" or "jobassist".
    static int32_t getReqPointToUpgrade(const List<int32_t>& list, int32_t level);
    int32_t getReqSkill(int32_t level) const { return getReqPointToUpgrade(skill, level); }
    int32_t getReqSkillGold(int32_t level) const { return getReqPointToUpgrade(skillgold, level); }
    int32_t getReqMastery(int32_t level) const { return getReqPointToUpgrade(mastery, level); }
    int32_t getReqMasteryGold(int32_t level) const { return getReqPointToUpgrade(masterygold, level); }
    int32_t getReqJob(std::string_view type, int32_t level) const;
    int32_t getReqJobGold(std::string_view type, int32_t level) const;

    // The points that all steps up to a level cost; 0 for a level that cannot be reached.
    int32_t getTotalUsedSkill(int32_t level) const { return getTotalUsed(skill, accumedSkill, level); }
    int32_t getTotalUsedMastery(int32_t level) const { return getTotalUsed(mastery, accumedMastery, level); }
    int32_t getTotalUsedJob(std::string_view type, int32_t level) const;

    // How many of the rewards for a field boss go to a rank, counted from 0.
    int32_t getFieldBossRewardCountByRank(int32_t total, int32_t rank) const;

    // Sums up the points for the totals. Needed again when the lists were changed by hand.
    void buildAccumedList();
    void OnPostLoadData(bool) override { buildAccumedList(); }

protected:
    void doSync(ISynchronizer& s) override;

private:
    int32_t getTotalUsed(const List<int32_t>& points, const std::vector<int32_t>& accumed,
                         int32_t level) const;

    bool isBuiltAccumed = false; // until then each total is summed up when asked for
    std::vector<int32_t> accumedSkill;
    std::vector<int32_t> accumedJob;
    std::vector<int32_t> accumedJobAssist;
    std::vector<int32_t> accumedMastery;
};

} // namespace game
