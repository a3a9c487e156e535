#pragma once

#include "core/generic/Enum.h"

namespace game {

// The grade of an item, a pet or a vehicle. A higher number is a better grade.
GAME_ENUM(GradeType, None, C, B, A, S, RS, U, UR, URS, P, CashAcc1_Belt_1, CashAcc1_Earing_1, CashAcc1_Ring_1,
          CashAcc1_Necklace_1, CashAcc1_Bracelet_1, CashWeapon1_1, CashWeapon1_2, CashWeapon1_3,
          CashWeapon1_2_craft, SpecialCraft1_1, CashWeapon1_2_specialcraft, Max)

namespace MonsterGradeTypeUtil {

// The grade counted from 1, which is None.
constexpr int32_t toInt(GradeType type) {
    return static_cast<int32_t>(type) + 1;
}

} // namespace MonsterGradeTypeUtil

} // namespace game
