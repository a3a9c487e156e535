/*
 * Reads the settings of a sound from a CSV line and syncs them by name.
 */
#include "data/presentation/SoundTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SoundData::cells(CSVCells& c) {
    c(id);
    // A row without an id stops here, which leaves category at its initial Sfx and the path as it
    // was.
    if (id.empty()) return false;
    c(category, SoundCategory::Sfx);
    c(path);
    c(delay);
    c(volume);
    c(checkplaycount);
    c(count);
    return true;
}

void SoundData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.syncenum("category", category);
    s.sync("path", path);
    s.sync("delay", delay);
    s.sync("volume", volume);
    s.sync("checkplaycount", checkplaycount);
    s.sync("count", count);
}

} // namespace game
