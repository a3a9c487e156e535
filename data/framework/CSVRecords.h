#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "data/csv/CSVLineReader.h"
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

    template <class T>
    static std::unique_ptr<T> beginRow() {
        auto row = std::make_unique<T>();
        if (auto* checker = CSVLineReader::ResourceChecker) checker->setReading(typeid(T), row.get());
        return row;
    }
};

// Lets a row take its cells through its `sync`.
void readCells(CSVLineReader& reader, ISyncObject& row);

} // namespace internal

} // namespace game
