/*
 * Sorts slot numbers into groups and works out which of the worn items are seen. A slot number
 * carries its group as one high bit, so a group test is a bit test. Both kinds of costume slots
 * share a bit and are told apart by range.
 */
#include "data/items/ItemSlotTypeUtil.h"

#include <unordered_set>

#include "data/items/ItemSlotType.h"
#include "records/team/items/ItemSchema.h"

namespace game {

namespace {

// From an appearance slot down to the costume slot that it covers.
constexpr int32_t appearanceDistance =
    static_cast<int32_t>(ItemSlotType::Costume_Set_Sub) - static_cast<int32_t>(ItemSlotType::Costume_Set);

bool isIn(int32_t slot, ItemSlotType mask) {
    return (slot & static_cast<int32_t>(mask)) != 0;
}

bool isBetween(int32_t slot, ItemSlotType first, ItemSlotType last) {
    return slot >= static_cast<int32_t>(first) && slot <= static_cast<int32_t>(last);
}

} // namespace

bool ItemSlotTypeUtil::IsCostumeSlot(int32_t slot) {
    return isIn(slot, ItemSlotType::Mask_Costume);
}

bool ItemSlotTypeUtil::IsEquipSlot(int32_t slot) {
    return isIn(slot, ItemSlotType::Mask_Equip);
}

bool ItemSlotTypeUtil::IsAccSlot(int32_t slot) {
    return isIn(slot, ItemSlotType::Mask_Accessory);
}

bool ItemSlotTypeUtil::IsRuneSlot(int32_t slot) {
    return isIn(slot, ItemSlotType::Mask_Rune);
}

bool ItemSlotTypeUtil::IsCostumeSlotOnly(int32_t slot) {
    // Costume_Set_Sub, 0x1101, has the costume bit as well but lies above Costume_HeadUp, 0x1009,
    // so it fails here.
    return isBetween(slot, ItemSlotType::Costume_Set, ItemSlotType::Costume_HeadUp);
}

bool ItemSlotTypeUtil::IsCostumeAppearanceSlotOnly(int32_t slot) {
    return isBetween(slot, ItemSlotType::Costume_Set_Sub, ItemSlotType::Costume_HeadUp_Sub);
}

std::vector<std::shared_ptr<ItemSchema>> ItemSlotTypeUtil::RemoveStatEquipment(
    const std::vector<std::shared_ptr<ItemSchema>>& items) {
    // Collected in a pass of its own, because a covering item may come after the one that it
    // covers.
    std::unordered_set<int32_t> covered;
    for (const auto& item : items) {
        if (IsCostumeAppearanceSlotOnly(item->equipedSlot)) {
            // Costume_Face_Sub, 0x1102, less 0x100 gives 0x1002, which is Costume_Face.
            covered.insert(item->equipedSlot - appearanceDistance);
        }
    }
    std::vector<std::shared_ptr<ItemSchema>> shown;
    for (const auto& item : items) {
        const bool hidden =
            covered.contains(item->equipedSlot) || item->GetFlag(ItemFlag::HideCostume, false);
        // An item without a table row is left out too.
        if (item->data() && !hidden) shown.push_back(item);
    }
    return shown;
}

} // namespace game
