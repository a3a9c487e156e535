#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <utility>

#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "core/containers/Dictionary.h"
#include "core/time/DateTimeOffset.h"

namespace game {

class ItemData;

// Where the quick slots and all that their use depends on come from.
class IShortcutSlotDataSource {
public:
    using UseResult = ShortcutSlotDataMgr::UseResult;
    using Slots = Dictionary<ShortcutSlotIdx, std::shared_ptr<ShortCutDataUnit>>; // the filled ones

    virtual ~IShortcutSlotDataSource() = default;

    virtual bool isAvailable() const = 0; // else nothing is used by itself
    virtual int32_t level() const = 0;
    virtual float battleFatigue() const = 0;
    virtual float resrcFatigue() const = 0; // from gathering
    // Below these parts of the most a potion is drunk by itself.
    virtual float useHpPotionRate() const = 0;
    virtual float useMpPotionRate() const = 0;

    virtual int32_t countMaterial(ItemType itemType) const = 0;
    virtual void removeMaterial(ItemType itemType, int32_t count) = 0; // it was used
    // These use a potion, and call useSuccess when the server has agreed. If it cannot be used, they tell the
    // player why.
    virtual UseResult UseFatiguePotion(std::function<void()> useSuccess, const ItemData& itemData) = 0;
    virtual UseResult UseExpPotion(std::function<void()> useSuccess, const ItemData& itemData,
                                   int32_t count) = 0;

    virtual uint8_t SkillPresetNumber() const = 0; // 0 or 1
    virtual std::pair<bool, UnlockParamType> SkillPresetUnlock() const = 0;
    virtual void ChangeSkillPreset(uint8_t value, const DateTimeOffset& skillPresetChangeTime) = 0;

    virtual const Slots& GetEnumerable() const = 0;
    ShortCutDataUnit* Get(ShortcutSlotIdx slot) const { // or none
        const auto* const unit = GetEnumerable().find(slot);
        return unit ? unit->get() : nullptr;
    }
    // Puts something into a slot. If it is there already, the slot keeps its flag.
    virtual void Set(ShortcutSlotIdx slot, int32_t targetId, bool autouse) = 0;
    virtual void Remove(ShortcutSlotIdx slot) = 0;
    // Empties the slot with that target, among those of the same kind and preset as `slot`. Returns the
    // emptied slot, or None.
    virtual ShortcutSlotIdx RemoveByTargetId(ShortcutSlotIdx slot, int32_t targetId) = 0;
};

} // namespace game
