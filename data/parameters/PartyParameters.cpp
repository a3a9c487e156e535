/*
 * Looks up the experience bonus of a party by its size and passes the party rules through a
 * synchronizer.
 */
#include "data/parameters/PartyParameters.h"

#include "core/containers/ContainerExtention.h"
#include "sync/ISynchronizer.h"

namespace game {

// The count is the index itself, without a shift, so the list needs entries for 0, 1 and 2 members
// too. With the defaults, 3 members get 0.03, 5 get 0.1, and so do 7.
float PartyParameters::GetExpBonusRate(int32_t memberCount) const {
    return ContainerExtention::GetClamp(expBonus, memberCount);
}

void PartyParameters::sync(ISynchronizer& s) {
    s.sync("maxPartyNum", maxPartyNum);
    s.sync("expBonus", expBonus);
    s.sync("maxPartySleepSeconds", maxPartySleepSeconds);
    s.sync("autoJoinOnlySameChannel", autoJoinOnlySameChannel);
    s.sync("autoJoinAllowedLevelDiff", autoJoinAllowedLevelDiff);
}

} // namespace game
