/*
 * Fills a record line by line, skipping lines whose first cell is empty, and runs the post-load
 * hook once after the last line.
 */
#include "data/framework/KeyValueTable.h"

#include "data/csv/CSVLineReader.h"
#include "data/loading/ITableSource.h"

namespace game {

void KeyValueTable::Load(ITableSource& source) {
    source.readLines(typeid(*this), [&](CSVLineReader& reader) {
        const Text key = reader.lineData.getAt(0);
        if (!key.empty()) setValue(key, reader.lineData);
    });
    OnPostLoadData(true);
}

} // namespace game
