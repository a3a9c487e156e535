#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVTableData.h"
#include "data/csv/CsvParser.h"
#include "data/csv/TableException.h"
#include "sync/ISyncObject.h"

namespace game {

using OnTableException = std::function<void(const TableException& e)>;

namespace internal {

// What the readers of CSV texts share.
struct CSVRecords {
    const std::type_info& rowType;
    std::string_view path; // for reports
    bool withHeaders = true;
    bool useBraceAsQualifier = false;

    // Hands on every record after the header. What one of them throws is reported and ends the reading.
    using OnRecord = std::function<void(const CsvParser::Record& record, CSVLineReader& reader)>;
    void read(std::string csvText, const OnTableException& onException, const OnRecord& onRecord) const;

    // The rows of a text with a line for each, and of one whose rows, CSVTableDataMultiLine, span several.
    using Rows = std::vector<std::unique_ptr<CSVTableData>>;
    using NewRow = std::unique_ptr<CSVTableData> (*)();
    Rows readLines(std::string csvText, const OnTableException& onException, NewRow newRow) const;
    Rows readMultiLine(std::string csvText, const OnTableException& onException, NewRow newRow) const;

    template <class T>
    static std::unique_ptr<CSVTableData> newRow() {
        return std::make_unique<T>();
    }
    template <class T>
    static std::vector<std::unique_ptr<T>> typed(Rows rows) {
        std::vector<std::unique_ptr<T>> typed;
        for (auto& row : rows) typed.emplace_back(static_cast<T*>(row.release()));
        return typed;
    }
};

// Tells the checker of resources, if there is one, which row takes the next cells.
template <class Row>
void beginRow(const Row& row) {
    if (auto* const checker = CSVLineReader::ResourceChecker) {
        checker->setReading(typeid(row), dynamic_cast<const void*>(&row));
    }
}

// Lets a row take its cells through its `sync`.
void readCells(CSVLineReader& reader, ISyncObject& row);

} // namespace internal

} // namespace game
