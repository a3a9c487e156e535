/*
 * Names the fields of a message for syncing, and its table keys.
 */
#include "records/social/WhisperScheme.h"

#include "records/base/DbTable.h"
#include "sync/ISynchronizer.h"

namespace game {

DbTable WhisperScheme::dbTable() {
    DbTable table = SchemaBase::dbTable();
    // The base's keys are kept and receiver comes after them.
    table.keys.push_back("receiver");
    return table;
}

void WhisperScheme::doSync(ISynchronizer& s) {
    s.sync("sender", sender);
    s.sync("senderPhoto", senderPhoto);
    s.sync("receiver", receiver);
    s.sync("msg", msg);
}

} // namespace game
