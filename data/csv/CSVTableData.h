#pragma once

#include <string>

namespace game {

class CSVCells;
class CSVLineReader;
class CSVWriter;

// The base of a table row that is one line of a CSV file. It lists its cells in `cells`. A row that is not
// written as it is read has a `Set` and `Write` of its own instead. With `Set` alone, writing it throws.
class CSVTableData {
public:
    virtual ~CSVTableData() = default;

    // The row's cells, in their order, to be read or written. False when the line that is read is no row, for
    // lack of a key: the table then drops it.
    virtual bool cells(CSVCells& c);

    virtual bool Set(CSVLineReader& reader);
    virtual void Write(CSVWriter& writer) const;

    // The file that the row came from, where a table is made of several.
    std::string tblpath;

protected:
    CSVTableData() = default;
    CSVTableData(const CSVTableData&) = default;
    CSVTableData& operator=(const CSVTableData&) = default;
};

} // namespace game
