#include "data/presentation/SoundTable.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool SoundData::Set(CSVLineReader& reader) {
    id = reader.ParseString();
    if (id.empty()) return false;
    category = reader.ParseEnum(SoundCategory::Sfx);
    path = reader.ParseSound();
    delay = reader.ParseFloat();
    volume = reader.ParseFloat();
    checkplaycount = reader.ParseBool();
    count = reader.ParseInt();
    return true;
}

void SoundData::Write(CSVWriter& writer) const {
    writer.ParseString(id);
    writer.ParseEnum(category);
    writer.ParseSound(path);
    writer.ParseFloat(delay);
    writer.ParseFloat(volume);
    writer.ParseBool(checkplaycount);
    writer.ParseInt(count);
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
