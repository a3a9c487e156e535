/*
 * Checks which shortcut slots hold skills and to which preset they belong.
 */
#include "data/skills/ShortcutSlotIdx.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ShortcutSlotIdxUtil, SkillSlotsBelongToAPreset) {
    using namespace ShortcutSlotIdxUtil;
    const struct {
        int32_t slot;
        bool isSkill, isFirst, isSecond;
        int32_t preset;
    } cases[] = {
        {17, false, false, false, 0}, {99, false, false, false, 0}, {100, true, true, false, 0},
        {150, true, true, false, 0},  {151, true, false, false, 0}, {205, true, false, true, 1},
    };
    // Slots 100 to 150 are tried for the first preset. Slot 151 is a skill slot of neither preset,
    // yet its number reads 0, as it does for 17, so check IsSkillSlot with the preset first.
    for (const auto& [number, isSkill, isFirst, isSecond, preset] : cases) {
        const ShortcutSlotIdx slot{number};
        EXPECT_EQ(IsSkillSlot(slot), isSkill) << number;
        EXPECT_EQ(IsSkillSlot(slot, 0), isFirst) << number;
        EXPECT_EQ(IsSkillSlot(slot, 1), isSecond) << number;
        EXPECT_EQ(GetSkillPresetNumber(slot), preset) << number;
    }
}

} // namespace
} // namespace game
