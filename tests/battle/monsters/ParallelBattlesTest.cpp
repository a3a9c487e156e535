#include <gtest/gtest.h>

#include <future>

#include "battle/skills/Skill.h"
#include "data/combat/DamageInfo.h"
#include "data/states/Dot.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

// Twenty units that hit and poison each other and grow stronger by it: what is left of them after ten
// seconds.
std::vector<float> fight(bool server) {
    TestBattle battle;
    battle.world.isServer = server;
    std::vector<Monster*> units;
    for (int32_t i = 0; i < 20; ++i) {
        Monster& unit = battle.add(i % 2 == 0 ? Uid::PC : Uid::AI);
        unit.abilities.setAbility(MonsterAbilityType::MaxHp, 1000);
        unit.refreshParameter();
        unit.setCurHp(1000);
        units.push_back(&unit);
    }
    MersenneTwister& random = battle.world.getRandom();
    for (int32_t frame = 0; frame < 300; ++frame) {
        Monster& attacker = *units[random.Next(20)];
        Monster& target = *units[random.Next(20)];
        DamageInfo hit(AttributeType::None, random.Next(10.0f, 60.0f), false, false);
        target.calcTakingDamage(&attacker, 1, hit);
        target.takeDamage(&attacker, hit, true, true);
        Dot venom;
        venom.attackerId = attacker.getUid();
        venom.dmg = random.Next(1.0f, 5.0f);
        venom.interval = 0.5f;
        venom.count = 5;
        target.addDot(&attacker, venom);
        SkillBuffUnit strength;
        strength.abilityType = MonsterAbilityType::AllDamRate;
        strength.amount = Amount::Point(random.Next(0.1f, 0.5f));
        attacker.addLegacyState(frame, MonsterStateType::Growth, true, std::vector{strength}, 1, nullptr);
        battle.world.update(1 / 30.0f, frame);
    }
    std::vector<float> left;
    for (const Monster* unit : units) left.push_back(unit->getCurHp());
    return left;
}

TEST(ParallelBattles, TheSameSeedGivesTheSameBattle) {
    const TestRegistry registry;
    const std::vector<float> ofServer = fight(true), ofClient = fight(false);
    EXPECT_NE(ofServer, ofClient) << "a client waits for the server's ticks of poison";
    std::vector<std::future<std::vector<float>>> battles;
    for (int32_t i = 0; i < 4; ++i) battles.push_back(std::async(std::launch::async, fight, i % 2 == 0));
    for (int32_t i = 0; i < 4; ++i) EXPECT_EQ(battles[i].get(), i % 2 == 0 ? ofServer : ofClient);
}

} // namespace
} // namespace game
