/*
 * Checks a reward entry against the player's class; without team info every entry counts as
 * theirs.
 */
#include "client/texts/IsForMe.h"

#include "client/net/session/Session.h"
#include "data/rewards/RewardItem.h"
#include "state/TeamInfo.h"

namespace game {

bool isForMe(const RewardItem& item) {
    const TeamInfo* const me = Session::getTeamInfo();
    return !me || item.CheckRaceType(me->raceType());
}

} // namespace game
