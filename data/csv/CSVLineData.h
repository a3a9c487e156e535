#pragma once

#include "data/csv/CsvParser.h"
#include "data/csv/ITableLineData.h"

namespace game {

// A line of a CSV text as a row of cells.
class CSVLineData final : public ITableLineData {
public:
    // `file` is the name that positions show. Neither it nor the cells are copied: both must stay.
    CSVLineData(std::string_view file, const CsvParser::Record& row, int32_t line)
        : file_(file), row_(&row), line_(line) {}

    std::string lastPosition() const override;
    int32_t line() const override { return line_; }
    int32_t column() const override { return col_; }
    std::string_view Next() override;
    Text getAt(int32_t v) const override;

private:
    std::string_view file_;
    const CsvParser::Record* row_;
    int32_t line_;
    int32_t col_ = 0;
};

} // namespace game
