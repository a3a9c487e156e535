/*
 * Turns a column index into letters, last letter first.
 */
#include "data/csv/CSVTableHelper.h"

namespace game::CSVTableHelper {

std::string convertToExcelColumn(int32_t col) {
    if (col < 0) return "@";
    std::string letters;
    // The -1 is needed because A counts as a digit, not as zero: 27 gives B, then 27 / 26 - 1 = 0
    // gives A, so "AB".
    for (; col >= 0; col = col / 26 - 1) letters.insert(letters.begin(), static_cast<char>('A' + col % 26));
    return letters;
}

} // namespace game::CSVTableHelper
