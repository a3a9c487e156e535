/*
 * Finds the experience bonus for friends in a party and passes the friend limit to a synchronizer.
 */
#include "data/parameters/FriendParameters.h"

#include "core/containers/ContainerExtention.h"
#include "sync/ISynchronizer.h"

namespace game {

float FriendParameters::GetExpBonusRate(int32_t friendPartyNum) const {
    // By default 2 friends give 0.2, and 5 give the last entry, 0.3.
    return ContainerExtention::GetClamp(expBonus, friendPartyNum);
}

void FriendParameters::sync(ISynchronizer& s) {
    s.sync("maxFriendNum", maxFriendNum);
}

} // namespace game
