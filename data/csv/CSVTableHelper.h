#pragma once

#include <cstdint>
#include <string>

namespace game::CSVTableHelper {

// The letters over a spreadsheet's column: A for 0, AA for 26. '@' for a negative index.
std::string convertToExcelColumn(int32_t col);

} // namespace game::CSVTableHelper
