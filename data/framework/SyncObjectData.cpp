/*
 * Lets a row's own sync read its cells from a CSV line.
 */
#include "data/framework/SyncObjectData.h"

#include "data/csv/CSVLineReaderSync.h"

namespace game::internal {

void readCells(CSVLineReader& reader, ISyncObject& row) {
    CSVLineReaderSync s(reader);
    row.sync(s);
}

} // namespace game::internal
