/*
 * Finds items by part of their name, without regard to letter case, in a single string of all
 * names. The method add appends each lowered name with a zero after it and records where it ends.
 * The method find walks matches and entries forward together, so results keep the order of adding.
 */
#include "client/store/market/ItemNameSearch.h"

#include <algorithm>

#include "core/text/LetterCase.h"
#include "core/text/Utf16.h"

namespace game {

namespace {

std::string lowered(std::string_view text) {
    std::u16string units = toUtf16(text);
    std::ranges::transform(units, units.begin(), lowerLetter);
    return toUtf8(units);
}

} // namespace

void ItemNameSearch::add(const ItemData& item, std::string_view name) {
    if (name.empty()) return;
    names_ += lowered(name);
    // Sword and Bow get the ends 5 and 9. A search for "ow" matches at 7, passes the end 5, takes
    // Bow and goes on from 10.
    entries_.push_back({names_.size(), &item});
    names_ += '\0';
}

std::vector<const ItemData*> ItemNameSearch::find(std::string_view part) const {
    const std::string wanted = lowered(part);
    std::vector<const ItemData*> found;
    auto entry = entries_.begin();
    for (std::size_t at = names_.find(wanted); at != std::string::npos; at = names_.find(wanted, at)) {
        while (entry != entries_.end() && entry->end < at) ++entry;
        // An empty part also matches at the very end of names_, behind the last entry.
        if (entry == entries_.end()) break;
        found.push_back(entry->item);
        // Going on behind the name's zero lists an item once, however often the part occurs in its
        // name.
        at = entry->end + 1;
    }
    return found;
}

} // namespace game
