/*
 * Keeps one shared row for each achievement id in an ordered map. Reads go through find, which
 * leaves the map as it is, while changes go through rowOf, which fills in the row they need. The
 * changed row is handed back as the very object in the map, so a later change shows through it
 * too. Syncing replaces the whole map on the reading side.
 */
#include "state/achievements/AchievementInfo.h"

#include "core/generic/Exception.h"
#include "core/math/CappedSum.h"
#include "data/framework/Data.h"
#include "data/quests/AchievementTable.h"
#include "records/quests/AchievementSchema.h"
#include "records/quests/DailyMissionSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

template <class T>
AchievementInfo<T>::AchievementInfo(uint64_t teamId, const std::vector<std::shared_ptr<T>>& schemas)
    : teamId(teamId) {
    for (const auto& row : schemas) infos.emplace(row->achievementId(), row);
}

template <class T>
const T* AchievementInfo<T>::find(int32_t achievementId) const {
    const auto row = infos.find(achievementId);
    return row == infos.end() ? nullptr : row->second.get();
}

template <class T>
std::shared_ptr<T> AchievementInfo<T>::rowOf(int32_t achievementId) {
    std::shared_ptr<T>& row = infos[achievementId];
    // For a new id the lookup has just put a null pointer into the map, so one lookup both finds
    // and makes the row. The new row gets this object's teamId, which sync does not carry, so a
    // reader must have it set by other means.
    if (!row) row = std::make_shared<T>(teamId, achievementId, 0);
    return row;
}

template <class T>
int32_t AchievementInfo<T>::getProgress(int32_t achievementId) const {
    const T* const row = find(achievementId);
    return row ? row->progress : 0;
}

template <class T>
int32_t AchievementInfo<T>::getStep(int32_t achievementId) const {
    const T* const row = find(achievementId);
    return row ? row->step : 0;
}

template <class T>
std::shared_ptr<T> AchievementInfo<T>::setProgress(int32_t achievementId, int32_t val) {
    const T* const known = find(achievementId);
    // With a row at 5, the values 3 and 5 give null and 7 is stored. An id without a row goes on
    // to make one, even for 0.
    if (known && known->progress >= val) return nullptr;
    const std::shared_ptr<T> row = rowOf(achievementId);
    row->progress = val;
    return row;
}

template <class T>
std::shared_ptr<T> AchievementInfo<T>::addProgress(int32_t achievementId, int32_t val) {
    const std::shared_ptr<T> row = rowOf(achievementId);
    row->progress = cappedSum(row->progress, val);
    return row;
}

template <class T>
std::shared_ptr<T> AchievementInfo<T>::setStep(int32_t achievementId, int32_t step) {
    const std::shared_ptr<T> row = rowOf(achievementId);
    row->step = step;
    return row;
}

template <class T>
std::vector<int32_t> AchievementInfo<T>::GetAllIds() const {
    std::vector<int32_t> ids;
    for (const auto& [id, row] : infos) ids.push_back(id);
    return ids;
}

template <class T>
bool AchievementInfo<T>::canReceiveReward(AchievementTaskType taskType, int32_t limitCount) const {
    const AchievementTable* const table = Data::AchievementTable();
    const AchievementData* const mission = table ? table->GetDailyMissionByType(taskType) : nullptr;
    // A missing table counts like a missing mission. With a limitCount of 3, progress 2 gives
    // false and 3 gives true.
    return !mission || getProgress(mission->id) >= limitCount;
}

template <class T>
void AchievementInfo<T>::sync(ISynchronizer& s) {
    auto count = static_cast<int32_t>(infos.size());
    // The count goes first because the reader needs it to know how many rows follow; reading
    // overwrites the value taken from the old map.
    s.sync("count", count);
    if (!s.reading()) {
        for (auto& [id, row] : infos) s.sync("info", row);
        return;
    }
    infos.clear();
    for (; count > 0; --count) {
        std::shared_ptr<T> row;
        s.sync("info", row);
        if (!row || !infos.emplace(row->achievementId(), row).second) {
            throw ArgumentException("An achievement is missing or there twice");
        }
    }
}

// The method bodies are in this source file, so other users can link only against the row types
// that are instantiated here.
template class AchievementInfo<AchievementSchema>;
template class AchievementInfo<DailyMissionSchema>;

} // namespace game
