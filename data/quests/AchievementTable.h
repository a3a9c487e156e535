#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/assets/AssetPath.h"
#include "data/framework/DataTable.h"
#include "data/framework/SyncObjectData.h"
#include "data/quests/AchievementTaskSubUnit.h"
#include "data/quests/AchievementTaskType.h"

namespace game {

GAME_ENUM(AchievementType, Achievement, DailyMission)
GAME_ENUM(AchievementCategory, None = -1, Social, Battle, Bringing, Scenario, Job, Collecting, Guild)

class AchievementStepData {
public:
    std::string rewardId;   // a row of RewardTable
    int32_t requireNum = 0; // the progress that it takes
};

// An achievement or a daily mission.
class AchievementData : public SyncObjectData<int32_t> {
public:
    int32_t id = 0;
    TexturePath icon;
    AchievementType type = AchievementType::Achievement;
    AchievementCategory category = AchievementCategory::Social;
    AchievementTaskType taskType = AchievementTaskType::None;
    Text taskReq; // the only grade or race that counts, for the tasks that have one
    std::vector<AchievementStepData> stepDatas;

    int32_t getStepCount() const { return static_cast<int32_t>(stepDatas.size()); }
    // A step outside the list counts as the nearest in it. 0 and an empty text for a row without steps.
    int32_t getReqNum(int32_t step) const;
    std::string getStepReward(int32_t step) const;
    // Whether the count starts again once the reward was received.
    bool isUpdateReq() const {
        return type == AchievementType::DailyMission && taskType == AchievementTaskType::PlayTimeTotal;
    }

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool isValid() const override { return id > 0; }
    void sync(ISynchronizer& s) override;
};

class AchievementTable : public DataTable<AchievementData, int32_t> {
public:
    using Rows = std::vector<const AchievementData*>;

    // In the table's order.
    const Rows& getAchievementList() const { return achievements.rows; }
    const Rows& getDailyMission() const { return dailyMissions.rows; }

    // The achievement, or the daily mission, that counts such tasks. Null for none. Tasks that are counted by
    // grade or race take this as well: a GradeType, a RaceType or the name of one.
    template <class... SubType>
    const AchievementData* GetAchievementByType(AchievementTaskType taskType,
                                                const SubType&... subType) const {
        return achievements.find(taskType, subType...);
    }
    template <class... SubType>
    const AchievementData* GetDailyMissionByType(AchievementTaskType taskType,
                                                 const SubType&... subType) const {
        return dailyMissions.find(taskType, subType...);
    }

    void OnPostLoadData(bool loadFromTable) override;

private:
    struct Kind {
        Rows rows;
        std::unordered_map<AchievementTaskType, AchievementTaskSubUnit> byTaskTypes;

        void addNewData(const AchievementData& row);
        template <class... SubType>
        const AchievementData* find(AchievementTaskType taskType, const SubType&... subType) const {
            const auto unit = byTaskTypes.find(taskType);
            return unit == byTaskTypes.end() ? nullptr : unit->second.getData(subType...);
        }
    };

    Kind achievements;
    Kind dailyMissions;
};

} // namespace game
