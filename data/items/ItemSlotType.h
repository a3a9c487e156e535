#pragma once

#include "core/generic/Enum.h"

namespace game {

// The slot in which a character wears an item: the mask of its group and a position. The _Sub slots hold the
// costumes that are shown in place of the worn ones.
GAME_ENUM(ItemSlotType, None, Costume_Set = 0x1001, Costume_Face, Costume_Glasses, Costume_Mask,
          Costume_Waist, Costume_Wing, Costume_Hair, Costume_Hat, Costume_HeadUp, Costume_Set_Sub = 0x1101,
          Costume_Face_Sub, Costume_Glasses_Sub, Costume_Mask_Sub, Costume_Waist_Sub, Costume_Wing_Sub,
          Costume_Hair_Sub, Costume_Hat_Sub, Costume_HeadUp_Sub, Equip_Boots = 0x2001, Equip_Arm, Equip_Body,
          Equip_Weapon, Equip_Shield, Acc_Ring = 0x4001, Acc_Necklace, Acc_Earring, Acc_Belt, Wedding_Ring,
          Acc_Ring_cash_1, Acc_Necklace_cash_1, Acc_Earring_cash_1, Acc_Belt_cash_1, ACC_Bracelet_cash_1,
          Rune1 = 0x8001, Rune2, Rune3, Rune4, Rune5, Rune6, Mask_Costume = 0x1000, Mask_Equip = 0x2000,
          Mask_Accessory = 0x4000, Mask_Rune = 0x8000, MaxValue = 0xFFFF)

} // namespace game
