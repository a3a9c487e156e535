/*
 * Unset preferences become 0 in the list, and the count stops at the first of them: 3, 5, 0, 2, 0
 * counts as 2.
 */
#include "records/social/LicenseInfo.h"

#include <gtest/gtest.h>

#include "records/team/TeamTable.h"

namespace game {
namespace {

TEST(LicenseInfo, CountsPreferencesUpToTheFirstThatIsMissing) {
    TeamTable team;
    team.pref0 = 3;
    team.pref1 = 5;
    team.pref3 = 2;
    const LicenseInfo license(team);
    EXPECT_EQ(license.prefs, (std::vector<uint8_t>{3, 5, 0, 2, 0}));
    EXPECT_EQ(license.getPrefsCount(), 2);
    EXPECT_EQ(LicenseInfo().getPrefsCount(), 0);
}

} // namespace
} // namespace game
