#pragma once

#include "core/generic/Enum.h"

namespace game {

// The attribute of a hit. Fire to Poison are the magic attributes.
GAME_ENUM(AttributeType, NoDamage = -1, None, Fire, Ice, Lightning, Poison, Physical, Heal = 90, System = 100)

namespace AttributeTypeUtil {

constexpr bool isMagic(AttributeType attrType) {
    return attrType >= AttributeType::Fire && attrType <= AttributeType::Poison;
}

} // namespace AttributeTypeUtil

} // namespace game
