/*
 * Syncs a character's ten text values in the order of their numbers, each under its member's name,
 * with no check of what they hold.
 */
#include "records/team/CharValuesSchema.h"

#include "sync/ISynchronizer.h"

namespace game {

void CharValuesSchema::doSync(ISynchronizer& s) {
    s.sync("value01", value01);
    s.sync("value02", value02);
    s.sync("value03", value03);
    s.sync("value04", value04);
    s.sync("value05", value05);
    s.sync("value06", value06);
    s.sync("value07", value07);
    s.sync("value08", value08);
    s.sync("value09", value09);
    s.sync("value10", value10);
}

} // namespace game
