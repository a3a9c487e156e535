/*
 * Checks how a skill row is scaled for the unit that uses it, and how abilities combine into one
 * number. The pet case changes a single skill row step by step, so its expectations rest on the
 * calls before them. The other case sets two terms of a ParamCalcInfo and compares their sum with
 * their maximum.
 */
#include "battle/skills/SkillModifier.h"

#include "battle/skills/ParamCalcInfo.h"
#include "data/pets/PetSkillLevelTable.h"
#include "data/pets/PetTable.h"
#include "records/units/MonsterInfo.h"
#include "tests/battle/skills/SkillBattle.h"

namespace game {
namespace {

class SkillModifierTest : public SkillBattle {};

TEST_F(SkillModifierTest, APetStrikesWithItsOwnersAttack) {
    PetData& kind = addRow(registry.addTable<PetTable>(), "Cat");
    kind.petSkillLevelType = PetSkillLevelType::type2;
    // type2 picks the second amount of the level 3 row, 0.5 and not 9.
    addRow(registry.addTable<PetSkillLevelTable>(), 3).typeAmounts = {Amount::Rate(9), Amount::Rate(0.5f)};
    const auto info = std::make_shared<MonsterInfo>();
    info->Id = Uid::genMon(Uid::AI);
    info->raceType = RaceType("Cat");
    info->level = 3;
    info->monsterType = MonsterType::Pet;
    Monster pet(battle.world);
    pet.init(info, 0, {}, 0);

    row->oper0->damageOp = damage(2);
    row->oper0->abnormalStateOp.edit().units =
        std::vector{SkillBuffUnit{MonsterAbilityType::MaxHp, Amount::Point(8)}};
    const PetSkillModify modifier(pet);
    EXPECT_EQ(modifier.ability, Amount::Rate(0.5f));
    modifier.applySkill(*row);
    EXPECT_EQ(row->oper0->damageOp->dmgRate, 2) << "without an owner it does nothing";
    pet.setOwner(&bear);
    modifier.applySkill(*row);
    const float attack = bear.abilities.getInitialAttackPower(AttributeType::Physical);
    EXPECT_EQ(row->oper0->damageOp->dmgRate, 2 * attack * 0.5f);
    // The state's 8 points became 8 * 0.5 = 4. Had the call without an owner scaled them too, 2
    // would be left.
    EXPECT_EQ(row->oper0->abnormalStateOp->units[0].amount, Amount::Point(4));

    // kind refers to the row inside the table, so a PetSkillModify built from here on sees the
    // change.
    kind.petSkillLevelType = PetSkillLevelType::MaxCount;
    EXPECT_EQ(PetSkillModify(pet).ability, Amount::ZeroPoint);
    EXPECT_EQ(PetSkillModify(wolf).ability, Amount::Rate(1));
    EXPECT_TRUE(SkillModifier(wolf).isNotAvail());
    EXPECT_TRUE(HeroSkillModify(wolf).isNotAvail());
}

TEST_F(SkillModifierTest, AbilitiesMakeAValue) {
    ParamCalcInfo info;
    EXPECT_EQ(info.calcResult(wolf.abilities), 0);
    info.refAbility1 = MonsterAbilityType::MaxHp;
    info.refAbility3 = MonsterAbilityType::MaxMp;
    // With 1000 health and 100 mana the terms are 500 and 200. Negated they are -500 and -200, yet
    // the maximum is 0, not -200.
    const struct { float param1, param3, sum, max; } cases[] = {{0.5f, 2, 700, 500}, {-0.5f, -2, -700, 0}};
    for (const auto& [param1, param3, sum, max] : cases) {
        info.param1 = param1;
        info.param3 = param3;
        info.calcType = ParameterCalcType::Sum;
        EXPECT_EQ(info.calcResult(wolf.abilities), sum);
        info.calcType = ParameterCalcType::Max;
        EXPECT_EQ(info.calcResult(wolf.abilities), max);
    }
}

} // namespace
} // namespace game
