#pragma once

#include "records/base/TeamComponentSchemaBase.h"

namespace game {

// What a character reached in one game week. Asked or changed in another week, the record starts afresh, so
// nothing has to reset it. The week passed to the operations is the current one.
class WeeklyTeamSchema : public TeamComponentSchemaBase {
public:
    int32_t claimedSeason = 0; // the record's week, negative once that week's reward was claimed

    using TeamComponentSchemaBase::TeamComponentSchemaBase;

    int32_t GetWeek() const { return claimedSeason < 0 ? -claimedSeason : claimedSeason; }
    void EnsureWeek(int32_t week);
    bool IsClaimed(int32_t week);
    void SetClaimed(int32_t week);

protected:
    virtual void clearResults() = 0;
};

} // namespace game
