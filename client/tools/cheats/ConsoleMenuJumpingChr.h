#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/net/NetMsgExtension.h"
#include "data/items/ItemType.h"
#include "data/rewards/RewardType.h"
#include "data/skills/ShortcutSlotIdx.h"

namespace game {

class ItemData;
class ItemSchema;
namespace NetMsg {
class CheatItem;
}

// Makes the player's character one that has reached the end of the game: its level, money, the best things
// that it can wear, potions in its quick slots. What the game's tables lack is left out. A step that the
// server refuses, or does not answer, is logged and passed over.
class ConsoleMenuJumpingChr {
public:
    // Goes on by itself. Throws when the tables have no equipment.
    static void Cheat_CustomItemGroup();

private:
    static std::vector<ItemType> chooseItems();
    static bool isWearable(const ItemData& item);
    static Routine GetEndItems(std::vector<ItemType> itemTypes);

    static NetMsg::CheatItem requestFor(const ItemData& item);
    static bool FindItem(const NetMsg::CheatItem& cheatItem); // the character has one like that
    static bool EqualItem(const ItemSchema& item, const NetMsg::CheatItem& cheatItem);

    // Up to so much, or to that level.
    static Routine CheatPoint(RewardType type, int32_t count);
    static void CheatMaterial(ItemType itemType, int32_t count, ShortcutSlotIdx slot, bool use);
    static void CheatPet(const std::string& petType, int32_t count);
    static void CheatVehicle(const std::string& vehicleType, int32_t count);
    static void CheatAllCollection();

    static void AutoEquip();
    static void PetEquip();
    static void VehicleEquip();
};

} // namespace game
