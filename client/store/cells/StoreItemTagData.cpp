/*
 * Finds the picture of the tag for an entry in an authored list.
 */
#include "client/store/cells/StoreItemTagData.h"

#include <algorithm>

namespace game {

AUTHORED_RECORD(StoreItemTagData::StoreItemTagDataUnit, id, texturePath)
AUTHORED_RECORD(StoreItemTagData, storeItemTagDataUnitList)

const TexturePath* StoreItemTagData::GetTagImage(std::string_view id) const {
    // Searched in order, so the first of duplicates wins; the pointer is into the list.
    const auto found = std::ranges::find(storeItemTagDataUnitList, id, &StoreItemTagDataUnit::id);
    return found == storeItemTagDataUnitList.end() ? nullptr : &found->texturePath;
}

} // namespace game
