/*
 * Syncs the stored amount of one guild material.
 */
#include "records/guild/GuildItemSchema.h"

#include "sync/ISynchronizer.h"

namespace game {

void GuildItemSchema::doSync(ISynchronizer& s) {
    s.sync("num", num);
}

} // namespace game
