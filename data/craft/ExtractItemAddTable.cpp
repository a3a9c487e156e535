/*
 * Looks up extra extraction rates, stored as one row per key with a list of values by step.
 */
#include "data/craft/ExtractItemAddTable.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ExtractItemAddData::cells(CSVCells& c) {
    c(key);
    c.multi(values, 100);
    return !key.empty();
}

void ExtractItemAddData::sync(ISynchronizer& s) {
    s.sync("key", key);
    s.sync("values", values);
}

float ExtractItemAddTable::valueOf(std::string_view key, int32_t step) const {
    const ExtractItemAddData* const row = Get(key);
    // Steps count from 1 and the vector from 0: with values {0.1, 0.2}, step 2 gives 0.2, while
    // steps 0 and 3 give 0.
    return row && step >= 1 && step <= std::ssize(row->values) ? row->values[step - 1] : 0;
}

} // namespace game
