#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"
#include "data/items/ItemType.h"

namespace game {

class RaceType;

// Potions that a new character has.
class InitialTeamPotion {
public:
    ItemType potionType = ItemType{9}; // HPPotion_01
    int32_t potionNum = 50;
    bool shortcut = true; // put on a quick slot
    bool autouse = true;  // which uses them by itself
    JSON_MEMBERS(potionType, potionNum, shortcut, autouse)

    void sync(ISynchronizer& s);
};

// What a new character starts with.
class TeamParameter : public KeyValueTable {
public:
    ItemType hpPotionType = ItemType{9}; // HPPotion_01
    int32_t hpPotionNum = 50;
    ItemType mpPotionType = ItemType{12}; // MPPotion_01
    int32_t mpPotionNum = 50;
    std::vector<InitialTeamPotion> initialPotions;

    ItemType initStrengthenItemType = ItemType{6973}; // StrengthenStone_Weapon_01
    int32_t initStrengthenItemCount = 1;
    int32_t initOptionItemCount = 1;

    int32_t initialGold = 0;
    int32_t initialCrystal = 0;
    int32_t initialWarpPoint = 0;
    int32_t initialArenaPoint = 0;
    int32_t initialSkylight = 0;

    std::string tutorialFieldId = "tutorial"; // comes from the JSON text only, never from the table pack
    std::string initialFieldId = "forest";
    float dropOutTime = 120; // seconds

    JSON_MEMBERS(hpPotionType, hpPotionNum, mpPotionType, mpPotionNum, initialPotions, initStrengthenItemType,
                 initStrengthenItemCount, initOptionItemCount, initialGold, initialCrystal, initialWarpPoint,
                 initialArenaPoint, initialSkylight, tutorialFieldId, initialFieldId, dropOutTime)

    // The option stone for the attack of the class.
    static ItemType getInitOptionItemType(const RaceType& raceType);

    static bool IsLoaded() { return true; }
    static void LoadNull() {}

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
