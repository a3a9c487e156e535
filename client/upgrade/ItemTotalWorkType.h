#pragma once

#include "core/generic/Enum.h"
#include "data/locks/ContentLockType.h"

namespace game {

// What can be done with several items at once: the tabs of one window.
GAME_ENUM(ItemTotalWorkType, MultiStrengthen, MultiIdentify, MultiReidentify, SlotAdd, Regrade)

// The content by which the operators close that kind of work.
constexpr ContentLockType lockOf(ItemTotalWorkType work) {
    constexpr ContentLockType locks[] = {ContentLockType::ItemMultiStrengthen, ContentLockType::ItemIdentify,
                                         ContentLockType::ItemReidentify, ContentLockType::ItemSlotAdds,
                                         ContentLockType::ItemRegrade};
    return locks[static_cast<int32_t>(work)];
}

} // namespace game
