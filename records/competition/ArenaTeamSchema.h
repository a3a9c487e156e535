#pragma once

#include "records/competition/WeeklyTeamSchema.h"

namespace game {

// A character's arena record of a week.
class ArenaTeamSchema : public WeeklyTeamSchema {
public:
    static constexpr int32_t DefaultRating = 1000;

    int32_t rating = DefaultRating;
    int32_t win = 0;
    int32_t lose = 0;
    int32_t wininrow = 0; // since the last defeat

    using WeeklyTeamSchema::WeeklyTeamSchema;

    int32_t GetRating(int32_t week) const { return GetWeek() == week ? rating : DefaultRating; }
    void GetState(int32_t week, int32_t& rating, int32_t& win, int32_t& lose, int32_t& wininrow);
    // After a match.
    void SetRating(int32_t week, int32_t newRating, bool won);

protected:
    void clearResults() override;
    void doSync(ISynchronizer& s) override;
};

} // namespace game
