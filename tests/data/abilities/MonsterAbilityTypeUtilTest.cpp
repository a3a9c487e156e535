/*
 * Checks rules that depend on the kind of an ability: the highest value it may reach, whether a
 * rate is turned into points, and whether abilities tied to a state count as tenacity or accuracy.
 * The limits come from AbilityCalcParameter, which has to be in the registry first; the other
 * tests need no table.
 */
#include "data/abilities/MonsterAbilityTypeUtil.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "core/text/Format.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/states/MonsterStateType.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using enum MonsterAbilityType;

TEST(MonsterAbilityTypeUtil, LimitsOfZeroHoldOnlyForSomeAbilities) {
    TestRegistry registry;
    AbilityArg& args = registry.addTable<AbilityCalcParameter>().args;
    const auto expectLimit = [](MonsterAbilityType type, bool limited, float limit) {
        // Starts at -1 so that a 0 written by GetMaxValue can be told from a value left untouched.
        float maxVal = -1;
        EXPECT_EQ(MonsterAbilityTypeUtil::GetMaxValue(type, maxVal), limited) << format("{0}", type);
        EXPECT_FLOAT_EQ(maxVal, limit) << format("{0}", type);
    };
    args.MAX_RESIST = 0.75f;
    args.MAX_COOLTIMEREDUCE = 0.5f;
    args.MAX_ABSORBRATE = args.MAX_CRITICALRESIST = 0;
    // Both resistances here get 1 added to the parameter, 0.75 giving 1.75, while CooltimeReduce
    // takes its 0.5 as it is.
    expectLimit(FireResist, true, 1.75f);
    expectLimit(PhysicalResist, true, 1.75f);
    expectLimit(CooltimeReduce, true, 0.5f);
    // Both parameters are 0, but absorption reads that as no limit, whereas for CriticalResist 0
    // is a real ceiling.
    expectLimit(AllDamAbsorbRate, false, 0);
    expectLimit(CriticalResist, true, 0);
    expectLimit(MaxHp, false, 0);
}

TEST(MonsterAbilityTypeUtil, FractionsAreAlwaysPoints) {
    const auto countPoints = [](Amount::Type given) {
        return std::ranges::count_if(MonsterAbilityTypeUtil::GetTypes(), [&](MonsterAbilityType type) {
            return MonsterAbilityTypeUtil::ConvertAmountTypeByAbilityType(type, given) == Amount::Type::POINT;
        });
    };
    // A new ability that turns rates into points changes this count, so the number must be
    // adjusted together with the conversion.
    EXPECT_EQ(countPoints(Amount::Type::RATE), 80);
    EXPECT_EQ(countPoints(Amount::Type::POINT), std::ssize(MonsterAbilityTypeUtil::GetTypes()));
    for (const MonsterAbilityType type :
         {None, Stamina, MagicalDefense, MoveSpeed, AttackSpeed, ResistanceAll, Tenacity_All, Class_Archer,
          Class_Guardian, HpHeal, MpHeal, StateAccuracy_Stun, StateAccuracy_All}) {
        EXPECT_EQ(MonsterAbilityTypeUtil::ConvertAmountTypeByAbilityType(type, Amount::Type::RATE),
                  Amount::Type::RATE)
            << format("{0}", type);
    }
}

// New abilities have the last numbers, outside the ranges by which their kinds are known.
TEST(MonsterAbilityTypeUtil, WhatResistsAStateOrHelpsToGiveItIsOfThatKind) {
    using namespace MonsterAbilityTypeUtil;
    // None is a valid answer for a state without such an ability; a rate then stays a rate.
    for (const MonsterStateType state : EnumUtil<MonsterStateType>::GetValues()) {
        const auto tenacity = getStateTenacityAbility(state), accuracy = getStateAccuracyAbility(state);
        EXPECT_TRUE(tenacity == None || isTenacityAbility(tenacity)) << format("{0}", tenacity);
        EXPECT_TRUE(accuracy == None || isStateAccuracyAbility(accuracy)) << format("{0}", accuracy);
        EXPECT_EQ(ConvertAmountTypeByAbilityType(tenacity, Amount::Type::RATE),
                  tenacity == None ? Amount::Type::RATE : Amount::Type::POINT)
            << format("{0}", tenacity);
    }
}

} // namespace
} // namespace game
