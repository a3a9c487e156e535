#pragma once

#include "core/generic/Enum.h"

namespace game {

// The quick slots of a character: for things to use, the attack, and the skills of two presets.
GAME_ENUM(ShortcutSlotIdx, None = -1, QuickSlotStartIdx = 0, QuickSlot0 = QuickSlotStartIdx, QuickSlot1,
          QuickSlot2, QuickSlot3, QuickSlot4, QuickSlot5, QuickSlot6, QuickSlot7, QuickSlot8, QuickSlot9,
          QuickSlot10, QuickSlot11, QuickSlot12, QuickSlot13, QuickSlot14, QuickSlot15, QuickSlot16,
          QuickSlot17, SkillSlotDefAttack = 99, SkillSlot_1_StartIdx = 100,
          SkillSlot_1_0 = SkillSlot_1_StartIdx, SkillSlot_1_1, SkillSlot_1_2, SkillSlot_1_3, SkillSlot_1_4,
          SkillSlot_1_5, SkillSlot_2_StartIdx = 200, SkillSlot_2_0 = SkillSlot_2_StartIdx, SkillSlot_2_1,
          SkillSlot_2_2, SkillSlot_2_3, SkillSlot_2_4, SkillSlot_2_5)

namespace ShortcutSlotIdxUtil {

// The slot of the attack is none.
constexpr bool IsSkillSlot(ShortcutSlotIdx slot) {
    return slot >= ShortcutSlotIdx::SkillSlot_1_StartIdx;
}

// Whether it belongs to that preset. The second preset stands for all that are not 0.
constexpr bool IsSkillSlot(ShortcutSlotIdx slot, int32_t skillPresetIdx) {
    const int32_t first = skillPresetIdx == 0 ? 100 : 200;
    const int32_t number = static_cast<int32_t>(slot);
    return number >= first && number <= first + 50;
}

// The place of a skill slot within its preset.
constexpr int32_t GetSkillSlotIdx(ShortcutSlotIdx slot) {
    return static_cast<int32_t>(slot) % 100;
}

// The preset of a skill slot, 0 or 1.
constexpr int32_t GetSkillPresetNumber(ShortcutSlotIdx slot) {
    return slot >= ShortcutSlotIdx::SkillSlot_2_StartIdx ? 1 : 0;
}

} // namespace ShortcutSlotIdxUtil

} // namespace game
