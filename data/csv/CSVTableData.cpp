/*
 * Set, Write and Add wrap their reader or writer in a CSVCells, so that one `cells` serves both
 * directions.
 */
#include "data/csv/CSVTableData.h"

#include "core/generic/Exception.h"
#include "data/csv/CSVCells.h"
#include "data/csv/CSVTableDataMultiLine.h"

namespace game {

bool CSVTableData::cells(CSVCells&) {
    throw NotImplementedException();
}

bool CSVTableData::Set(CSVLineReader& reader) {
    CSVCells c(reader);
    return cells(c);
}

void CSVTableData::Write(CSVWriter& writer) const {
    CSVCells c(writer);
    const_cast<CSVTableData*>(this)->cells(c); // which changes nothing then
}

void CSVTableDataMultiLine::Add(CSVLineReader& reader) {
    CSVCells c = CSVCells::continuing(reader);
    // The result is dropped: a continuing line has no key to judge the row by.
    cells(c);
}

} // namespace game
