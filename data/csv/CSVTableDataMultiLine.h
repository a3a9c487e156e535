#pragma once

#include "data/csv/CSVTableData.h"

namespace game {

// The base of a table row that begins on one line, which Set reads, and goes on over any number of others.
// `cells` is for all of them: `c.lines(list)` or `c.nextLines(list)` stands for a list with an element on
// each.
//
// A Write of the row's own ends each line but the last with the writer's NextLine and leaves the first cell
// of all but the first empty.
class CSVTableDataMultiLine : public CSVTableData {
public:
    // Reads a line that continues the row. The reader stands on its first cell, which is empty or "0".
    virtual void Add(CSVLineReader& reader);
};

} // namespace game
