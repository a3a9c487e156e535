/*
 * Holds the limits on what can be given back and sorts equipment slots into numbered search
 * classes. The initial values serve as defaults, and JSON_MEMBERS names the same fields for JSON.
 * Weapon and shield share class 0, the other ordinary slots listed have one class each from 1 to
 * 7, and the cash slots start at 100. GetSearchClass reads that dictionary, so adding a slot there
 * is enough to give it a class.
 */
#pragma once

#include <cstdint>

#include "core/containers/Dictionary.h"
#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"
#include "data/items/GradeType.h"
#include "data/items/ItemLimit.h"
#include "data/items/ItemSlotType.h"

namespace game {

// What returning players may get back of the things that they destroyed.
class BringBackTable : public KeyValueTable {
public:
    ItemLimit NormalItemLimit{81, 10};
    ItemLimit CashItemLimit{1, 6};
    // Pets and vehicles are limited by a grade, whereas the items above use an ItemLimit.
    GradeType PetGradeLimit = GradeType::RS;
    GradeType VehicleGradeLimit = GradeType::RS;
    // The classes in which the equipment is searched.
    Dictionary<ItemSlotType, int32_t> searchClassBySlotType = {{ItemSlotType::Equip_Weapon, 0},
                                                               {ItemSlotType::Equip_Shield, 0},
                                                               {ItemSlotType::Equip_Body, 1},
                                                               {ItemSlotType::Equip_Arm, 2},
                                                               {ItemSlotType::Equip_Boots, 3},
                                                               {ItemSlotType::Acc_Ring, 4},
                                                               {ItemSlotType::Acc_Necklace, 5},
                                                               {ItemSlotType::Acc_Earring, 6},
                                                               {ItemSlotType::Acc_Belt, 7},
                                                               {ItemSlotType::Acc_Ring_cash_1, 100},
                                                               {ItemSlotType::Acc_Necklace_cash_1, 101},
                                                               {ItemSlotType::Acc_Earring_cash_1, 102},
                                                               {ItemSlotType::Acc_Belt_cash_1, 103},
                                                               {ItemSlotType::ACC_Bracelet_cash_1, 104}};
    // Names the dictionary too, so the search classes belong to the table's JSON data; a new field
    // has to be added here to be part of it.
    JSON_MEMBERS(NormalItemLimit, CashItemLimit, PetGradeLimit, VehicleGradeLimit, searchClassBySlotType)

    // -1 for a slot without one.
    int32_t GetSearchClass(ItemSlotType slotType) const;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
