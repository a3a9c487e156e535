/*
 * Turns a content into the lock of the same name by way of its text, so the two enums need not
 * agree in numbers.
 */
#include "data/quests/ContentType.h"

#include "core/generic/EnumUtil.h"
#include "data/locks/ContentLockType.h"

namespace game {

ContentLockType ContentTypeUtil::ConvertToContentLockType(ContentType type) {
    ContentLockType lock = ContentLockType::None;
    if (!EnumUtil<ContentType>::IsValid(static_cast<int32_t>(type))) return lock;
    EnumUtil<ContentLockType>::TryParse(EnumUtil<ContentType>::ToString(type), false, lock);
    return lock;
}

} // namespace game
