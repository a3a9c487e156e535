/*
 * Syncs a running damage or heal over time, with the ticks left and the time since the last one.
 */
#include "data/states/Dot.h"

#include "sync/ISynchronizer.h"

namespace game {

void Dot::sync(ISynchronizer& s) {
    s.sync("attackerId", attackerId);
    s.sync("attackerLv", attackerLv);
    s.syncenum("attr", attr);
    s.sync("dmg", dmg);
    s.sync("interval", interval);
    s.sync("count", count);
    s.sync("elapsed", elapsed);
    s.sync("effectPath", effectPath);
}

} // namespace game
