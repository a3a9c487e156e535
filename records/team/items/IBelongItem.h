#pragma once

#include <cstdint>

namespace game {

// What a character can carry: an item or a stack of material.
class IBelongItem {
public:
    static constexpr uint32_t FixedFlag = 1;

    // 0 for what belongs to the character, FixedFlag for what the player has pinned as well. Anything else
    // waits in the temporary inventory until that time, in USec.
    uint32_t expiredTick = 0;

    virtual ~IBelongItem() = default;
    virtual int32_t itemType() const = 0;
    virtual bool isStackable() const = 0;
    virtual uint64_t ID() const = 0; // an item's id, a stack's item type

    uint32_t ExpirationTime() const { return expiredTick; }
    bool HasExpiration() const { return expiredTick > FixedFlag; }
    void setBelong() { expiredTick = 0; }

    bool isFixed() const { return expiredTick == FixedFlag; }
    void SetFixed(bool on) { expiredTick = on ? FixedFlag : 0; } // also ends the waiting
};

} // namespace game
