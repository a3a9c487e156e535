/*
 * Finds an event's token through a second index keyed by lower-case names, which OnPostLoadData
 * rebuilds from the rows.
 */
#include "data/analytics/AdjustEventTagTable.h"

#include "core/text/TextUtil.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool AdjustEventTagData::cells(CSVCells& c) {
    c(id);
    c(adjustToken);
    return !id.empty();
}

void AdjustEventTagData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("adjustToken", adjustToken);
}

void AdjustEventTagTable::OnPostLoadData(bool loadFromTable) {
    // Names left from an earlier load would clash with the same names added again.
    lowerStringTable.clear();
    for (const AdjustEventTagData* event : GetAll()) lowerStringTable.add(toLower(event->id), event);
    DataTable::OnPostLoadData(loadFromTable);
}

Text AdjustEventTagTable::getEventTagToken(std::string_view id) const {
    // The id is searched as given: "Login" finds nothing, "login" does.
    const auto* const event = lowerStringTable.find(id);
    return event ? (*event)->adjustToken : Text("");
}

} // namespace game
