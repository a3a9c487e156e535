/*
 * Reads and syncs the kinds of family relation, and finds one by its number instead of its text
 * id.
 */
#include "data/social/FamilyTreeTable.h"

#include <algorithm>

#include "core/generic/Exception.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

FamilyTreeData FamilyTreeData::Clone() const {
    FamilyTreeData copy;
    copy.id = id;
    return copy;
}

bool FamilyTreeData::cells(CSVCells& c) {
    c(id);
    // The check comes before relationType is read, so a line without an id fails at once.
    if (id.empty()) throw ArgumentException("A family relation needs an id");
    c(relationType);
    return true;
}

void FamilyTreeData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("relationType", relationType);
}

const FamilyTreeData* FamilyTreeTable::Get(int32_t relationType) const {
    // This walks the separate list, not the rows by id, and the first entry with the type wins.
    const auto found = std::ranges::find(familyTreeTable, relationType, &FamilyTreeData::relationType);
    return found == familyTreeTable.end() ? nullptr : *found;
}

} // namespace game
