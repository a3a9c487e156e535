/*
 * Walks a row cell by cell; beyond its end, cells read as empty.
 */
#include "data/csv/CSVLineData.h"

#include "core/text/Format.h"
#include "data/csv/CSVTableHelper.h"

namespace game {

std::string CSVLineData::lastPosition() const {
    // Next() has already moved past the cell it gave, hence the - 1.
    return format("{0} {1},{2}", file_, line_ + 1, CSVTableHelper::convertToExcelColumn(col_ - 1));
}

std::string_view CSVLineData::Next() {
    return col_ < std::ssize(*row_) ? (*row_)[col_++] : std::string_view();
}

Text CSVLineData::getAt(int32_t v) const {
    if (v < 0 || v >= std::ssize(*row_)) return {};
    return (*row_)[v];
}

} // namespace game
