#pragma once

#include "data/csv/CSVTableData.h"

namespace game {

// The base of a table row that begins on one line, which Set reads, and goes on over any number of others.
// Write ends each line but the last with the writer's NextLine and leaves the first cell of all but the first
// empty.
class CSVTableDataMultiLine : public CSVTableData {
public:
    // Reads a line that continues the row. The reader stands on its first cell, which is empty or "0".
    virtual void Add(CSVLineReader& reader) = 0;
};

} // namespace game
