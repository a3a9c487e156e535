#include "server/battle/BattleRules.h"

#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "tests/support/SampleData.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

TEST(BattleRules, MonstersAreWhatTheirSpawnSays) {
    const SampleData data;
    TestBattle battle;
    BattleRules rules(battle.world);
    SpawnInfoData spawn;
    spawn.race = RaceType("Ogre");
    const auto add = [&]() -> const Monster& {
        const uint64_t uid = rules.addMonster(spawn, 5, {}, 0);
        return dynamic_cast<const Monster&>(*battle.world.findEntity(uid));
    };
    const float usual = add().getMaxHp();
    spawn.buffs.edit() = {{MonsterAbilityType::MaxHp, Amount::Rate(-0.5f)}};
    spawn.legacyState = MonsterStateType::Immune;
    const Monster& weak = add();
    EXPECT_LT(weak.getMaxHp(), usual);
    EXPECT_TRUE(weak.checkState(MonsterStateType::Immune));
}

} // namespace
} // namespace game
