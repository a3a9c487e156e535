#include "data/parameters/PartyParameters.h"

#include "sync/ISynchronizer.h"

namespace game {

void PartyParameters::sync(ISynchronizer& s) {
    s.sync("maxPartyNum", maxPartyNum);
    s.sync("expBonus", expBonus);
    s.sync("maxPartySleepSeconds", maxPartySleepSeconds);
    s.sync("autoJoinOnlySameChannel", autoJoinOnlySameChannel);
    s.sync("autoJoinAllowedLevelDiff", autoJoinAllowedLevelDiff);
}

} // namespace game
