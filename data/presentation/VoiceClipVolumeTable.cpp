/*
 * Reads and syncs the volume of voice clips.
 */
#include "data/presentation/VoiceClipVolumeTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool VoiceClipVolumeData::cells(CSVCells& c) {
    c(id);
    c(clipVolume);
    // The result is true whatever the id, even an empty one.
    return true;
}

void VoiceClipVolumeData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("clipVolume", clipVolume);
}

} // namespace game
