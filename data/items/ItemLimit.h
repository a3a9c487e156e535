/*
 * Holds an item level and a strengthen level that are synchronized together and compared member by
 * member.
 */
#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

class ItemLimit {
public:
    int32_t itemLevel = 0;
    int32_t itemStrengthen = 0;
    JSON_MEMBERS(itemLevel, itemStrengthen)

    void sync(ISynchronizer& s);

    bool operator==(const ItemLimit&) const = default;
};

} // namespace game
