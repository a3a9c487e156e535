/*
 * Answers true for every content lock type except Chat.
 */
#include "data/field/kinds/GlobalFieldData.h"

#include "data/locks/ContentLockType.h"

namespace game {

bool GlobalFieldData::CheckContentLock(ContentLockType type) const {
    return type != ContentLockType::Chat;
}

} // namespace game
