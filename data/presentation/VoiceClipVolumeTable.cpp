#include "data/presentation/VoiceClipVolumeTable.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool VoiceClipVolumeData::Set(CSVLineReader& reader) {
    id = reader.ParseString();
    clipVolume = reader.ParseInt();
    return true;
}

void VoiceClipVolumeData::Write(CSVWriter& writer) const {
    writer.ParseString(id);
    writer.ParseInt(clipVolume);
}

void VoiceClipVolumeData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("clipVolume", clipVolume);
}

} // namespace game
