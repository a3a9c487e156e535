#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace game {

class ItemSchema;

// Questions about ItemSlotType numbers, as items keep them.
namespace ItemSlotTypeUtil {

bool IsCostumeSlot(int32_t slot); // of either kind below
bool IsEquipSlot(int32_t slot);
bool IsAccSlot(int32_t slot);
bool IsRuneSlot(int32_t slot);

bool IsCostumeSlotOnly(int32_t slot);
// A slot for costumes that are only shown. Each covers one of the slots above.
bool IsCostumeAppearanceSlotOnly(int32_t slot);

// What is seen of the items that a character wears: neither hidden costumes nor those that another one
// covers.
std::vector<std::shared_ptr<ItemSchema>> RemoveStatEquipment(
    const std::vector<std::shared_ptr<ItemSchema>>& items);

} // namespace ItemSlotTypeUtil

} // namespace game
