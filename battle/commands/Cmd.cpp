/*
 * Syncs the fields that commands share, ahead of their own.
 */
#include "battle/commands/Cmd.h"

#include "sync/ISynchronizer.h"

namespace game {

void Cmd::sync(ISynchronizer& s) {
    s.sync("tick", remainTick);
    s.sync("monsterUid", monsterUid);
    doSync(s);
}

} // namespace game
