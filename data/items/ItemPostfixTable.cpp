/*
 * Keeps the postfixes of item names and sorts them by length on request.
 */
#include "data/items/ItemPostfixTable.h"

#include <algorithm>

#include "sync/ISynchronizer.h"

namespace game {

std::vector<std::string> ItemPostfixTable::PostfixList() const {
    std::vector<std::string> longestFirst = postfix.get();
    // Longest first, as "_event_shop" also ends with "_shop".
    std::ranges::stable_sort(longestFirst, std::greater(), &std::string::size);
    return longestFirst;
}

void ItemPostfixTable::doSync(ISynchronizer& s) {
    s.sync("postfix", postfix);
}

} // namespace game
