/*
 * Spells a node's word by climbing the parent links to the root, which adds no character, and
 * reversing the result.
 */
#include "core/text/BadWordUnit.h"

#include <algorithm>

#include "core/text/Utf16.h"

namespace game {

std::string BadWordUnit::BuildBadWord() const {
    std::u16string word;
    for (const BadWordUnit* unit = this; unit->parent; unit = unit->parent) word += unit->character;
    std::reverse(word.begin(), word.end());
    return toUtf8(word);
}

} // namespace game
