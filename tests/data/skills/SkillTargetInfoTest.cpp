#include "data/skills/SkillTargetInfo.h"

#include <gtest/gtest.h>

#include "battle/entities/Entity.h"
#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "data/field/FieldData.h"
#include "records/units/MonsterInfo.h"

namespace game {
namespace {

struct Unit : Entity {
    Unit(BattleWorld& world, uint64_t uid) : Entity(world), monster(std::make_shared<MonsterInfo>()) {
        monster.info->Id = uid;
    }
    EntityType entityType() const override { return EntityType::Monster; }
    uint64_t getUid() const override { return monster.getUid(); }
    Monster* asMonster() override { return &monster; }

    Monster monster;
};

TEST(SkillTargetInfo, FindsItsUnitInABattle) {
    const FieldData field;
    BattleWorld world(field);
    for (const uint64_t uid : {0, 7}) world.addEntity(std::make_shared<Unit>(world, uid));
    const Vector3 place = {1, 2, 3};
    EXPECT_EQ(SkillTargetInfo(7, place).getMonster(world), world.findMonster(7));
    EXPECT_EQ(SkillTargetInfo(8, place).getMonster(world), nullptr);
    EXPECT_EQ(SkillTargetInfo(place).getMonster(world), nullptr) << "names none, not the unit without a uid";
}

} // namespace
} // namespace game
