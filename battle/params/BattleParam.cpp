/*
 * Syncs the fields that all battles share, then lets doSync add those of each kind.
 */
#include "battle/params/BattleParam.h"

#include "sync/ISynchronizer.h"

namespace game {

void BattleParam::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("seed", seed);
    s.sync("fieldId", fieldId);
    s.sync("channelNumber", channelNumber);
    s.sync("isManuallyChanged", isManuallyChanged);
    doSync(s);
}

} // namespace game
