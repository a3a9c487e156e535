#include "data/presentation/LicenseAttrTable.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool LicenseAttrData::Set(CSVLineReader& reader) {
    id = reader.ParseInt();
    if (id == 0) return false;
    icon = reader.ParseTexture();
    return true;
}

void LicenseAttrData::Write(CSVWriter& writer) const {
    writer.ParseInt(id);
    writer.ParseTexture(icon);
}

void LicenseAttrData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("icon", icon);
}

void LicenseAttrTable::OnPostLoadData(bool) {
    const auto rows = GetAll();
    list.assign(rows.begin(), rows.end());
}

} // namespace game
