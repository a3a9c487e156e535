#include "data/combat/BattleStatusTimeTable.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool BattleStatusTimeData::Set(CSVLineReader& reader) {
    desc = reader.ParseString();
    id = reader.Next();
    icon = reader.ParseTexture();
    return true;
}

void BattleStatusTimeData::Write(CSVWriter& writer) const {
    writer.ParseString(desc);
    writer.ParseString(id);
    writer.ParseTexture(icon);
}

void BattleStatusTimeData::sync(ISynchronizer& s) {
    s.sync("desc", desc);
    s.sync("id", id);
    s.sync("icon", icon);
}

} // namespace game
