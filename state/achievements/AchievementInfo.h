#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "sync/ISyncObject.h"

namespace game {

enum class AchievementTaskType : int32_t;

// How far a character is with its achievements (T is AchievementSchema) or daily missions
// (DailyMissionSchema).
template <class T>
class AchievementInfo : public ISyncObjectNullable {
public:
    uint64_t teamId = 0;                         // the character. Does not travel
    std::map<int32_t, std::shared_ptr<T>> infos; // by achievement id

    AchievementInfo() = default;
    // The first row of an id counts.
    AchievementInfo(uint64_t teamId, const std::vector<std::shared_ptr<T>>& schemas);

    // 0 without a row.
    int32_t getProgress(int32_t achievementId) const;
    int32_t getStep(int32_t achievementId) const;

    // These make the row that is missing, and give the one that they changed. setProgress only raises the
    // progress: null when it is that high already.
    std::shared_ptr<T> setProgress(int32_t achievementId, int32_t val);
    std::shared_ptr<T> addProgress(int32_t achievementId, int32_t val);
    std::shared_ptr<T> setStep(int32_t achievementId, int32_t step);

    void Clear() { infos.clear(); }
    std::vector<int32_t> GetAllIds() const; // ascending

    // Whether the daily mission that counts such tasks has come to limitCount. True when there is none.
    bool canReceiveReward(AchievementTaskType taskType, int32_t limitCount) const;

    // Throws when a row is missing or there twice.
    void sync(ISynchronizer& s) override;

private:
    const T* find(int32_t achievementId) const;
    std::shared_ptr<T> rowOf(int32_t achievementId);
};

} // namespace game
