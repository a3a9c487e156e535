#pragma once

#include <concepts>
#include <vector>

#include "data/framework/CSVRecords.h"

namespace game {

// Reads a CSV text of one line for each row; T is a CSVTableData. A row that cannot be read is reported and
// ends the reading, and the rows before it stay. Notes in a line without a key are no row.
template <std::derived_from<CSVTableData> T>
class CSVTable {
    using Records = internal::CSVRecords;

public:
    CSVTable(std::string_view path, std::string csvText, const OnTableException& onException)
        : CSVTable(path, std::move(csvText), true, onException) {}
    // useBraceAsQualifier: a cell that opens with '{' ends at the matching '}'.
    CSVTable(std::string_view path, std::string csvText, bool withHeaders,
             const OnTableException& onException, bool useBraceAsQualifier = false)
        : Datas(Records::typed<T>(Records{typeid(T), path, withHeaders, useBraceAsQualifier}.readLines(
              std::move(csvText), onException, &Records::newRow<T>))) {}

    // In the text's order, without the lines that are no rows.
    std::vector<std::unique_ptr<T>> Datas;
    const T& Get(int32_t line) const { return *Datas.at(line); }
};

} // namespace game
