#pragma once

#include <vector>

#include "data/framework/CSVRecords.h"

namespace game {

// Reads a CSV text whose rows span any number of lines; T is a CSVTableDataMultiLine. A line whose first cell
// is empty or "0" continues the row before it. Blank lines and those that begin with "#" are skipped. A row
// that cannot be read is reported and ends the reading, but what is known of it stays, like the rows before
// it.
template <class T>
class CSVTableMultiLine {
public:
    CSVTableMultiLine(std::string_view path, std::string csvText, const OnTableException& onException)
        : CSVTableMultiLine(path, std::move(csvText), true, onException) {}
    CSVTableMultiLine(std::string_view path, std::string csvText, bool withHeaders,
                      const OnTableException& onException) {
        internal::CSVRecords{typeid(T), path, withHeaders}.read(
            std::move(csvText), onException, [&](const CsvParser::Record& record, CSVLineReader& reader) {
                if (record.empty() || record[0].starts_with('#')) return;
                if (record[0].empty() || record[0] == "0") {
                    if (current_) current_->Add(reader);
                } else {
                    endRow();
                    current_ = internal::CSVRecords::beginRow<T>();
                    if (!current_->Set(reader)) current_ = nullptr;
                }
            });
        endRow();
    }

    // In the text's order, without what is no row.
    std::vector<std::unique_ptr<T>> Datas;
    const T& Get(int32_t line) const { return *Datas.at(line); }

private:
    void endRow() {
        if (current_) Datas.push_back(std::move(current_));
    }

    std::unique_ptr<T> current_;
};

} // namespace game
