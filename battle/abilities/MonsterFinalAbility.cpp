/*
 * Adds up the buffs of one ability and turns them into its values in two stages. init lays the
 * static sums on the base, then calc lays the mutable sums on that result, so rates of the two
 * kinds multiply. With base 1000 and 10% of each kind, the static value is 1100 and the final one
 * 1210 before revision.
 */
#include "battle/abilities/MonsterFinalAbility.h"

#include <cmath>

#include "core/math/ToInteger.h"
#include "data/abilities/AbilityReviseTable.h"
#include "data/abilities/MonsterAbilityTypeUtil.h"

namespace game {

namespace {

// The ability has a say in whether an amount counts as a rate, so the given type alone does not
// decide which sum it joins.
bool isRate(MonsterAbilityType ability, Amount::Type type) {
    return MonsterAbilityTypeUtil::ConvertAmountTypeByAbilityType(ability, type) == Amount::Type::RATE;
}

} // namespace

void MonsterFinalAbility::init(float org) {
    staticValue = value = dispValue = applyBuff(org, staticBuffPoint, staticBuffRate);
}

void MonsterFinalAbility::calc(const AbilityReviseData* reviseData) {
    dispValue = applyBuff(staticValue, mutableBuffPoint, mutableBuffRate);
    value = reviseData ? reviseData->Revise(dispValue) : dispValue;
}

// The rates are added here, not multiplied: 10% static and 10% mutable give 0.2.
void MonsterFinalAbility::getPointAndRate(float& point, float& rate) const {
    point = mutableBuffPoint + staticBuffPoint;
    rate = FromFloatPoint(mutableBuffRate + staticBuffRate);
}

void MonsterFinalAbility::addStatic(MonsterAbilityType abilType, Amount::Type type, float val) {
    if (isRate(abilType, type)) {
        staticBuffRate += ToIntPoint(val);
    } else {
        staticBuffPoint += val;
    }
}

void MonsterFinalAbility::removeStatic(MonsterAbilityType abilType, Amount::Type type, float val) {
    addStatic(abilType, type, -val);
}

void MonsterFinalAbility::addMutable(MonsterAbilityType abilType, Amount::Type type, float val) {
    if (isRate(abilType, type)) {
        mutableBuffRate += ToIntPoint(val);
    } else {
        mutableBuffPoint += val;
    }
}

void MonsterFinalAbility::removeMutable(MonsterAbilityType abilType, Amount::Type type, float val) {
    addMutable(abilType, type, -val);
}

float MonsterFinalAbility::applyBuff(float initVal, float buffPoint, int32_t buffRate) {
    return initVal + buffPoint + FromFloatPoint(buffRate) * initVal;
}

// 0.1 becomes 10000. Rounding treats a value and its negative alike, so adding and removing the
// same rate cancel out exactly.
int32_t MonsterFinalAbility::ToIntPoint(float rate) {
    const float points = rate * 100000;
    return toInteger<int32_t>(std::nearbyint(static_cast<double>(points))); // halves go to the even neighbour
}

} // namespace game
