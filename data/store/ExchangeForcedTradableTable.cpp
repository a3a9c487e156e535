#include "data/store/ExchangeForcedTradableTable.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ExchangeForcedTradableData::Set(CSVLineReader& reader) {
    id = reader.ParseEnum(ItemType::None);
    return id != ItemType::None;
}

void ExchangeForcedTradableData::Write(CSVWriter& writer) const {
    writer.ParseEnum(id);
}

void ExchangeForcedTradableData::sync(ISynchronizer& s) {
    s.syncenum("name", id);
}

} // namespace game
