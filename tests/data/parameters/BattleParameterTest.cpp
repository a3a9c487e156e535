/*
 * Pins the formula for battle power with numbers that can be worked out by hand. Attack and
 * survival values are added up, counted tenfold and scaled by a factor of the attack speed; the
 * race decides how the attack is weighed, and a worn weapon can add to that attack. Three tests
 * switch the speed's part off through withoutSpeed to keep the products plain, and one leaves it
 * on to show the power going below zero.
 */
#include "data/parameters/BattleParameter.h"

#include <gmock/gmock.h>

#include "battle/abilities/MonsterAbilityContext.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/PackLosses.h"

namespace game {
namespace {

using testing::IsEmpty;
using enum MonsterAbilityType;

// AttackSpeed belongs in the list whenever a battle power is worked out, since its factor scales
// the whole sum.
MonsterAbilityContext abilitiesOf(std::initializer_list<std::pair<MonsterAbilityType, float>> values) {
    MonsterAbilityContext abilities(1);
    for (const auto& [type, value] : values) abilities.setAbility(type, value);
    return abilities;
}

// The parameters without the part of the attack speed, which is 1 for them and an attack speed of 1.
BattleParameter withoutSpeed() {
    BattleParameter parameters;
    // With the default value the speed's factor is -0.12 at an attack speed of 1; with 0 here it
    // is 1.
    parameters.bp_attackspeed_nur = 0;
    return parameters;
}

TEST(BattleParameter, AllOfItIsInThePack) {
    EXPECT_THAT(packLosses<BattleParameter>(), IsEmpty());
}

TEST(BattleParameter, EachClassWeighsItsAttackInItsOwnWay) {
    BattleParameter parameters = withoutSpeed();
    parameters.bpMult_Babarian = 2;
    parameters.bpMult_ShadowArrow = 3;
    parameters.bpMult_Panacea = 4;
    parameters.bpMult_Crusader = 5;
    parameters.bpMult_DarkMage = 6;
    parameters.bpMult_DarkWizard = 7;
    parameters.bpMult_SwordMaster = 8;
    // AllDamRate lifts the magical attack from 80 to 80 * 1.25 = 100 and leaves the physical
    // attack at 50.
    const auto abilities = abilitiesOf({{MagicalAttack, 80},
                                        {AllDamRate, 0.25f},
                                        {PhysicalAttack, 50},
                                        {FireAttack, 1},
                                        {IceAttack, 2},
                                        {LightningAttack, 3},
                                        {PoisonAttack, 2},
                                        {PhysicalAttackAttr, 2},
                                        {AttackSpeed, 1}});
    // The magical attack is 100, and the sum of both attacks counts tenfold.
    const std::pair<std::string, int> cases[] = {
        {"Babarian", 3000},     {"ShadowArrow", 4500}, {"Panacea", 14000},
        {"Crusader", 10000},    {"DarkMage", 15000},   {"DarkWizard", 17500},
        {"SwordMaster", 20000}, {"Wolf", 1500},        {"", 1500}};
    // Wolf and the empty race have no factor of their own: (100 + 50) * 10 = 1500, which Babarian
    // doubles. Panacea multiplies the magical attack by the lightning, (100 * 3 + 50) * 10 * 4 =
    // 14000, and Crusader counts the physical attack twice, (50 * 2 + 100) * 10 * 5 = 10000.
    for (const auto& [race, power] : cases) {
        MonsterInfo info;
        info.raceType = RaceType(race);
        EXPECT_EQ(parameters.calcMonsterBattlePower(info, abilities), power) << race;
    }
}

TEST(BattleParameter, WhatKeepsAFighterAliveAddsToItsPower) {
    const auto abilities = abilitiesOf({{MaxHp, 100},          // 420
                                        {MaxMp, 50},           // 200
                                        {HpRecover, 2},        // 8
                                        {MpRecover, 1},        // 5
                                        {PhysicalDefense, 27}, // 27
                                        {MagicalDefense, 40},  // 80 with all resists
                                        {PoisonResist, 0.125f},
                                        {FireResist, 0.125f},
                                        {IceResist, 0.25f},
                                        {LightningResist, 0.25f},
                                        {PhysicalResist, 0.25f},
                                        // Three times as much: 2220
                                        {Tenacity_Stun, 0.25f},
                                        {Tenacity_Shock, 0.25f},
                                        {AllDamAbsorbRate, 0.25f},
                                        {AllPhysicalDamAbsorbRate, 0.25f},
                                        {AllMagicDamAbsorbRate, 0.25f},
                                        {AllDamReflectRate, 0.25f},
                                        {AllPhysicalDamReflectRate, 0.25f},
                                        {AllMagicDamReflectRate, 0.25f},
                                        {EvadeChance, 0.5f},    // times 1.35
                                        {CriticalChance, 0.5f}, // times 1.25
                                        {AttackSpeed, 1}});
    // The first six values add up to 740, where the resists make 1 together and so double the
    // magical defense from 40 to 80. The eight rates of 0.25 make 2, so the sum counts 1 + 2 = 3
    // times, which is 2220. Then 2220 * 1.35 * 1.25 = 3746.25, and ten times that is 37462.5.
    EXPECT_NEAR(withoutSpeed().calcMonsterBattlePower(MonsterInfo(), abilities), 37462, 1);
}

// A MaxHp of 1000 counts 4.2 for each point and then tenfold, 42000 in all. The speed's factor is
// the attack speed to the power of 1.285, less 1.12: at speed 1 it is -0.12 and gives -5040, at
// speed 2 it is 1.3168 and gives about 55306. With nothing but speed there is nothing to scale,
// hence the 0.
TEST(BattleParameter, ASlowFighterHasNegativePower) {
    const BattleParameter parameters;
    const MonsterInfo info;
    EXPECT_EQ(parameters.calcMonsterBattlePower(info, abilitiesOf({{AttackSpeed, 1}})), 0);
    EXPECT_EQ(parameters.calcMonsterBattlePower(info, abilitiesOf({{AttackSpeed, 1}, {MaxHp, 1000}})), -5040);
    // 2 to the power of 1.285 is 2.4368.
    EXPECT_NEAR(parameters.calcMonsterBattlePower(info, abilitiesOf({{AttackSpeed, 2}, {MaxHp, 1000}})),
                55306, 5);
}

TEST(BattleParameter, AWeaponAddsItsOneKindOfAttack) {
    TestRegistry registry;
    // A reference into the table's own row, so that each case below can swap the buffs of the
    // weapon already worn.
    std::vector<ItemBuffOpInfo>& buffs = addRow(registry.addTable<ItemTable>(), ItemType{7}).buffs;

    MonsterInfo info;
    info.raceType = RaceType("Panacea"); // whose magical attack counts by its lightning
    const auto wear = [&](int32_t type, ItemSlotType slot) {
        auto item = std::make_shared<ItemSchema>();
        item->type = type;
        item->equipedSlot = static_cast<int32_t>(slot);
        info.items->push_back(item);
    };
    // The shield is put on first and its type has no row in the table, so the weapon has to be
    // found by its slot.
    wear(8, ItemSlotType::Equip_Shield);
    wear(7, ItemSlotType::Equip_Weapon);

    BattleParameter parameters = withoutSpeed();
    parameters.bpMult_Panacea = 1;
    const auto abilities = abilitiesOf({{LightningAttack, 2}, {AttackSpeed, 1}});
    const auto buff = [](MonsterAbilityType type, float amount) {
        return ItemBuffOpInfo{type, Amount::Point(amount)};
    };
    // Physical attack counts plainly, 7 * 10 = 70, and the buff for MaxHp adds nothing. Magical
    // attack is multiplied by the lightning of 2, so 7 * 2 * 10 = 140. A weapon with both kinds
    // adds nothing at all.
    const std::pair<std::vector<ItemBuffOpInfo>, int> cases[] = {
        {{}, 0},
        {{buff(PhysicalAttack, 5), buff(MaxHp, 9), buff(PhysicalAttack, 7)}, 70}, // the last one counts
        {{buff(MagicalAttack, 7)}, 140},
        {{buff(MagicalAttack, 7), buff(PhysicalAttack, 7)}, 0}};
    for (const auto& [ofWeapon, power] : cases) {
        buffs = ofWeapon;
        EXPECT_EQ(parameters.calcMonsterBattlePower(info, abilities), power);
    }
}

TEST(BattleParameter, ReadsAbilities) {
    // Each value is a different power of two, so a sum tells which abilities went into it: 12 is 4
    // + 8, and 48 is 16 + 32.
    const auto abilities = abilitiesOf({{MoveSpeed, 1},
                                        {AttackSpeed, 2},
                                        {PhysicalAttack, 4},
                                        {MagicalAttack, 8},
                                        {PhysicalDefense, 16},
                                        {MagicalDefense, 32}});
    EXPECT_EQ(BattleParameter::calcMoveSpeed(abilities), 1);
    EXPECT_EQ(BattleParameter::calcActionSpeed(BattleParameter::calcAttackSpeed(abilities)), 2);
    EXPECT_EQ(BattleParameter::calcAttackPower(abilities), 12);
    EXPECT_EQ(BattleParameter::calcDefensePower(abilities), 48);
    EXPECT_EQ(BattleParameter().globalSkillCooltimeTick(), 10'000'000);
}

} // namespace
} // namespace game
