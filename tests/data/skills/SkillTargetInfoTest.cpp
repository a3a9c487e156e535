#include "data/skills/SkillTargetInfo.h"

#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "records/units/MonsterInfo.h"

namespace game {
namespace {

TEST(SkillTargetInfo, FindsItsUnitInABattle) {
    BattleWorld world;
    for (const uint64_t uid : {0, 7}) {
        auto info = std::make_shared<MonsterInfo>();
        info->Id = uid;
        world.addMonster(std::make_unique<Monster>(info));
    }
    const Vector3 place = {1, 2, 3};
    EXPECT_EQ(SkillTargetInfo(7, place).getMonster(world), world.findMonster(7));
    EXPECT_EQ(SkillTargetInfo(8, place).getMonster(world), nullptr);
    EXPECT_EQ(SkillTargetInfo(place).getMonster(world), nullptr) << "names none, not the unit without a uid";
}

} // namespace
} // namespace game
