#pragma once

#include <gtest/gtest.h>

#include "data/csv/CSVCells.h"
#include "data/csv/CSVLineData.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "tests/support/RecordBytes.h"

namespace game {

// One line of a table, with a reader that stands on its first cell.
class CSVLine {
public:
    explicit CSVLine(std::string line, std::string header = {})
        : lineParser_(std::move(line)),
          headerParser_(std::move(header)),
          lineData_("Table", recordOf(lineParser_), 1),
          header_("Table", recordOf(headerParser_), 0) {}

private:
    static const CsvParser::Record& recordOf(CsvParser& parser) {
        static const CsvParser::Record none;
        const CsvParser::Record* record = parser.ParseLine();
        return record ? *record : none;
    }

    CsvParser lineParser_, headerParser_;
    CSVLineData lineData_, header_;

public:
    CSVLineReader reader{&header_, lineData_};
};

// The lines that a table row writes.
template <class Row>
std::string csvOf(const Row& row) {
    CSVWriter writer;
    row.Write(writer);
    return writer.Build();
}

// Reads a row that is never written from a line, expects its cells to be those of the line, also after it has
// travelled, and gives it for a look at its fields.
template <class Row>
std::shared_ptr<Row> csvRead(const std::string& line) {
    const auto cellsOf = [](Row& row) {
        CSVWriter writer;
        CSVCells cells(writer);
        row.cells(cells);
        return writer.Build();
    };
    CSVLine source(line);
    auto row = std::make_shared<Row>();
    EXPECT_TRUE(row->Set(source.reader)) << line;
    EXPECT_EQ(cellsOf(*row), line);
    EXPECT_EQ(cellsOf(*roundTrip(*row)), line);
    EXPECT_EQ(csvOf(*row), "");
    return row;
}

// Reads a table row from a line, expects it to be one and to write the same line again, and gives it for a
// look at its fields.
template <class Row>
std::shared_ptr<Row> csvRoundTrip(const std::string& line) {
    CSVLine source(line);
    auto row = std::make_shared<Row>();
    EXPECT_TRUE(row->Set(source.reader)) << line;
    EXPECT_EQ(csvOf(*row), line);
    return row;
}

} // namespace game
