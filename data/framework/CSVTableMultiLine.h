#pragma once

#include <concepts>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/CSVRecords.h"

namespace game {

// Reads a CSV text whose rows span any number of lines; T is a CSVTableDataMultiLine. A line whose first cell
// is empty or "0" continues the row before it. Blank lines and those that begin with "#" are skipped. A row
// that cannot be read is reported and ends the reading, but what is known of it stays, like the rows before
// it.
template <std::derived_from<CSVTableDataMultiLine> T>
class CSVTableMultiLine {
    using Records = internal::CSVRecords;

public:
    CSVTableMultiLine(std::string_view path, std::string csvText, const OnTableException& onException)
        : CSVTableMultiLine(path, std::move(csvText), true, onException) {}
    CSVTableMultiLine(std::string_view path, std::string csvText, bool withHeaders,
                      const OnTableException& onException)
        : Datas(Records::typed<T>(Records{typeid(T), path, withHeaders}.readMultiLine(
              std::move(csvText), onException, &Records::newRow<T>))) {}

    // In the text's order, without what is no row.
    std::vector<std::unique_ptr<T>> Datas;
    const T& Get(int32_t line) const { return *Datas.at(line); }
};

} // namespace game
