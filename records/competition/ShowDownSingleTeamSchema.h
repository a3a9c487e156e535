#pragma once

#include <array>

#include "records/competition/WeeklyTeamSchema.h"

namespace game {

// A character's best results of a week in the battle of all against all.
class ShowDownSingleTeamSchema : public WeeklyTeamSchema {
public:
    std::array<int32_t, 7> ratings{}; // the best first, in the columns rating1 to rating7

    using WeeklyTeamSchema::WeeklyTeamSchema;

    int32_t GetRating(int32_t week) const; // the sum
    void AddRating(int32_t week, int32_t result);
    // Gives the better of the two results and leaves the other in `carried`.
    static int32_t DoSetRating(int32_t stored, int32_t& carried);
    // Where a result would stand among them: from 1, behind its equals, to 8.
    int32_t GetPosition(int32_t week, int32_t points);

protected:
    void clearResults() override { ratings = {}; }
    void doSync(ISynchronizer& s) override;
};

} // namespace game
