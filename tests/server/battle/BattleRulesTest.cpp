/*
 * Puts monsters into a small test battle through the rules and looks at what becomes of them:
 * their health and states, whether they are bosses, and who is whose enemy. Each test makes the
 * sample data first, then the battle, then the rules upon its world, since each of these needs the
 * one before. Monsters come in by a spawn, by a spawn point with a fixed number, or by a summon
 * event to which the rules answer.
 */
#include "server/battle/BattleRules.h"

#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "battle/monsters/MonsterGenerator.h"
#include "data/field/kinds/GuildFieldData.h"
#include "data/field/points/SpawnPointData.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/skills/operations/SkillSummonOpData.h"
#include "records/units/MonsterInfo.h"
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
    // Measured before the spawn gets its buff, as the next one is made from the same spawn with
    // half the health taken away.
    const float usual = add().getMaxHp();
    spawn.buffs.edit() = {{MonsterAbilityType::MaxHp, Amount::Rate(-0.5f)}};
    spawn.legacyState = MonsterStateType::Immune;
    const Monster& weak = add();
    EXPECT_LT(weak.getMaxHp(), usual);
    EXPECT_TRUE(weak.checkState(MonsterStateType::Immune));
}

// Players see a boss's health on a panel of its own.
TEST(BattleRules, OnlyBossesAreBossesWhereOneLives) {
    const SampleData data;
    GuildRaidData lair;
    const auto point = std::make_shared<SpawnPointData>();
    // The lair has a point for a boss, but the wolf is added apart from it and must not become
    // one.
    point->monsterUid = Uid::genSpawn(Uid::Boss | Uid::AI);
    lair.spawns.edit().push_back(point);
    TestBattle battle(lair);
    BattleRules rules(battle.world);
    SpawnInfoData spawn;
    spawn.race = RaceType("Wolf");
    const Monster* const wolf = battle.world.findMonster(rules.addMonster(spawn, 5, {}, 0));
    ASSERT_TRUE(wolf);
    EXPECT_FALSE(wolf->boss());
}

// There everybody of another guild is an enemy.
TEST(BattleRules, MonstersAndWhomTheyCallAreFriendsWhereGuildsFight) {
    const SampleData data;
    const GuildRaidData lair;
    TestBattle battle(lair);
    BattleRules rules(battle.world);
    const auto add = [&](const char* spawn, uint64_t uid) -> Monster& {
        SpawnPointData point;
        point.spawnInfoId = spawn;
        point.monsterUid = uid;
        point.pos = Vec3();
        rules.addMonster(point, false);
        return *battle.world.findMonster(uid);
    };
    Monster& ogre = add("OgreDen.Ogre", 1);
    EXPECT_FALSE(ogre.isEnemy(&add("Village.Farmer", 2))) << "of another group";

    const Monster* called = nullptr;
    // The event returns no monster, so the one who was called is caught here. The pointer changes
    // with each call.
    rules.onSummoned.add([&](Monster&, Monster& unit) { called = &unit; });
    const auto call = [&](Monster& by) {
        // Fired as a skill would do it; the called wolf starts on the caller's team.
        battle.world.events.fireSummonMonster(
            by, MonsterGenerator::generateSummon(0, RaceType("Wolf"), 1, true), *ogre.findSkill(0),
            SkillOperation(), SkillSummonOpData(), Vector3(), by.teamFlag);
    };
    call(ogre);
    EXPECT_FALSE(ogre.isEnemy(called));
    Monster& hero = battle.add(Uid::PC);
    // He needs his guild before he calls, for the wolf has to belong to it: a friend to him and an
    // enemy to the ogre.
    hero.getInfo()->guildId = 7;
    call(hero);
    EXPECT_FALSE(hero.isEnemy(called));
    EXPECT_TRUE(ogre.isEnemy(called));
}

} // namespace
} // namespace game
