/*
 * Copies the profile fields between a character's table row and its card, where the row's five
 * preference columns become one list.
 */
#include "records/social/LicenseInfo.h"

#include <algorithm>

#include "records/team/TeamTable.h"
#include "sync/ISynchronizer.h"

namespace game {

LicenseInfo::LicenseInfo(const TeamTable& team)
    : teamId(team.Id),
      license(team.license),
      photoUid(team.photoUid),
      gender(team.gender),
      nation(team.nation),
      age(team.age),
      address(team.address),
      prefs{team.pref0, team.pref1, team.pref2, team.pref3, team.pref4} {}

// The team's Id is not touched, so the caller has to pick the right row.
void LicenseInfo::writeTo(TeamTable& team) const {
    team.license = license;
    team.photoUid = photoUid;
    team.gender = gender;
    team.nation = nation;
    team.age = age;
    team.address = address;
    uint8_t* const fields[] = {&team.pref0, &team.pref1, &team.pref2, &team.pref3, &team.pref4};
    // A short list is filled up with 0, so old values do not linger, and entries past the fifth
    // are dropped.
    for (std::size_t i = 0; i < std::size(fields); ++i) *fields[i] = i < prefs.size() ? prefs[i] : 0;
}

int32_t LicenseInfo::getPrefsCount() const {
    // Counts up to the first 0: 3, 7, 0, 2, 0 gives 2.
    return static_cast<int32_t>(std::ranges::find(prefs, 0) - prefs.begin());
}

void LicenseInfo::sync(ISynchronizer& s) {
    s.sync("teamId", teamId);
    s.sync("license", license);
    s.sync("photoUid", photoUid);
    s.sync("gender", gender);
    s.sync("nation", nation);
    s.sync("age", age);
    s.sync("address", address);
    s.syncbytes("prefs", prefs);
}

} // namespace game
