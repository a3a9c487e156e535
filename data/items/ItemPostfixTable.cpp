#include "data/items/ItemPostfixTable.h"

#include <algorithm>

#include "sync/ISynchronizer.h"

namespace game {

void ItemPostfixTable::OnPostLoadData(bool loadFromTable) {
    KeyValueTable::OnPostLoadData(loadFromTable);
    postfixList_ = postfix.get();
    std::ranges::stable_sort(postfixList_, std::greater(), &std::string::size);
}

void ItemPostfixTable::doSync(ISynchronizer& s) {
    s.sync("postfix", postfix);
}

} // namespace game
