#pragma once

#include "records/base/TeamCombinedElementSchemaBase.h"

namespace game {

// How far a character is with an achievement or a daily mission: a row of AchievementTable, whose id is the
// subId.
class AchievementSchemaBase : public TeamCombinedElementSchemaBase {
public:
    int32_t progress = 0; // towards the current step
    int32_t step = 0;     // finished ones, and so the index of the current one

    AchievementSchemaBase() = default;
    AchievementSchemaBase(uint64_t teamId, int32_t achievementId, int32_t progress)
        : TeamCombinedElementSchemaBase(teamId, achievementId), progress(progress) {}

    int32_t achievementId() const { return subId; }
    // Whether the current step has all that it asks for.
    bool isCompletable() const;
    // Whether all steps are finished.
    bool isCompleted() const;

protected:
    void doSync(ISynchronizer& s) final;
};

} // namespace game
