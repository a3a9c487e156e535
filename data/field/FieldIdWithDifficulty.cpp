/*
 * Syncs both parts of a field key under fixed names.
 */
#include "data/field/FieldIdWithDifficulty.h"

#include "sync/ISynchronizer.h"

namespace game {

void FieldIdWithDifficulty::sync(ISynchronizer& s) {
    s.sync("id.fieldId", fieldId);
    s.sync("id.difficulty", difficulty);
}

} // namespace game
