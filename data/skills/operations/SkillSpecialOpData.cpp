/*
 * Reads and synchronizes a special effect with its list of numbers; the list fills a single cell,
 * and without a type it counts for nothing.
 */
#include "data/skills/operations/SkillSpecialOpData.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SkillSpecialOpData::cells(CSVCells& c) {
    c(type);
    c(args);
    return !empty();
}

void SkillSpecialOpData::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("args", args);
}

} // namespace game
