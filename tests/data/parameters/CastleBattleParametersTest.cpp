/*
 * Walks through four phases of a week in a circle and checks which one follows which, how long
 * each lasts and that asking without phases throws.
 */
#include "data/parameters/CastleBattleParameters.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"

namespace game {
namespace {

TEST(CastleBattleParameters, PhasesFollowEachOtherThroughTheWeek) {
    CastleBattleParameters parameters;
    parameters.phasesOfWeek = {{CastlePhase::Bid, TimeOfWeek{DayOfWeek::Monday, 0, 0}},
                               {CastlePhase::Prepare, TimeOfWeek{DayOfWeek::Friday, 12, 5}},
                               {CastlePhase::Battle, TimeOfWeek{DayOfWeek::Saturday, 20, 5}},
                               {CastlePhase::Result, TimeOfWeek{DayOfWeek::Saturday, 21, 0}}};
    const auto& phases = parameters.phasesOfWeek;
    EXPECT_EQ(phases[1].GetSecsOfDay(), 43500);
    // Friday is day 5, so the week is counted from Sunday.
    EXPECT_EQ(phases[1].GetSecsOfWeek(), 5 * 86400 + 43500);

    // The last phase runs past the end of the week: from Saturday 21:00 to Monday 0:00 is 3 + 24 =
    // 27 hours.
    const int32_t durations[] = {4 * 86400 + 43500, 32 * 3600, 55 * 60, 27 * 3600};
    for (int i = 0; i < 4; ++i) {
        EXPECT_EQ(&parameters.GetNextPhase(phases[i]), &phases[(i + 1) % 4]);
        EXPECT_EQ(parameters.GetDurationOfPhase(phases[i]), durations[i]) << i;
    }
    // Known by itself, not by its time.
    EXPECT_EQ(&parameters.GetNextPhase(CastleBattlePhase(phases[1])), &phases[0]);
    // From a phase to itself is no time at all, not a whole week.
    EXPECT_EQ(CastleBattleParameters::GetDuration(phases[2], phases[2]), 0);
    EXPECT_THROW(CastleBattleParameters().GetNextPhase(phases[0]), InvalidOperationException);
}

} // namespace
} // namespace game
