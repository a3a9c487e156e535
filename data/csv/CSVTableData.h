#pragma once

#include <string>

namespace game {

class CSVLineReader;
class CSVWriter;

// The base of a table row that is one line of a CSV file.
class CSVTableData {
public:
    virtual ~CSVTableData() = default;

    // Reads the row's cells, in their order. False when the line is no row, for lack of a key: the table then
    // drops it.
    virtual bool Set(CSVLineReader& reader) = 0;
    // Writes the same cells in the same order.
    virtual void Write(CSVWriter& writer) const = 0;

    // The file that the row came from, where a table is made of several.
    std::string tblpath;

protected:
    CSVTableData() = default;
    CSVTableData(const CSVTableData&) = default;
    CSVTableData& operator=(const CSVTableData&) = default;
};

} // namespace game
