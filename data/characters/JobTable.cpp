#include "data/characters/JobTable.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool JobData::Set(CSVLineReader& reader) {
    type = reader.ParseEnum(JobType::None);
    icon = reader.ParseTexture();
    reqPointType = reader.ParseString();
    return type != JobType::None;
}

void JobData::Write(CSVWriter& writer) const {
    writer.ParseEnum(type);
    writer.ParseTexture(icon);
    writer.ParseString(reqPointType);
}

void JobData::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("icon", icon);
    s.sync("reqPointType", reqPointType);
}

void JobTable::OnPostLoadData(bool) {
    list = getIds();
}

} // namespace game
