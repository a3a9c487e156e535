/*
 * Decides by the shield's type which attacks count against it, and syncs its two fields.
 */
#include "battle/states/MonsterShield.h"

#include "sync/ISynchronizer.h"

namespace game {

bool MonsterShield::isDamagedBy(AttributeType attrType) const {
    switch (shieldType) {
        case ShieldType::Physical:
            return attrType == AttributeType::Physical;
        case ShieldType::Magic:
            return AttributeTypeUtil::isMagic(attrType);
        case ShieldType::All:
            break;
    }
    // Reached for All, which takes every attribute.
    return true;
}

void MonsterShield::sync(ISynchronizer& s) {
    s.syncenum("shieldType", shieldType);
    s.sync("hp", hp);
}

} // namespace game
