/*
 * Works out the figures that combat reads from a unit's ability table: attack by attribute,
 * maximum HP and summed tenacity. Each goes through getAbility, which answers None without
 * touching the table.
 */
#include "battle/monsters/MonsterAbilityContext.h"

namespace game {

using enum MonsterAbilityType;

float MonsterAbilityContext::getAbility(MonsterAbilityType type) const {
    return type == None ? 0 : abilities_.GetValue(type);
}

float MonsterAbilityContext::getAttackPower(AttributeType attr) const {
    // The second factor scales the first: FireAttack 200 and MagicalAttack 1.5 give 300, and a
    // factor of 0 makes the attack 0.
    switch (attr) {
        case AttributeType::Fire:
            return getAbility(FireAttack) * getAbility(MagicalAttack);
        case AttributeType::Ice:
            return getAbility(IceAttack) * getAbility(MagicalAttack);
        case AttributeType::Lightning:
            return getAbility(LightningAttack) * getAbility(MagicalAttack);
        case AttributeType::Poison:
            return getAbility(PoisonAttack) * getAbility(MagicalAttack);
        case AttributeType::Physical:
            return getAbility(PhysicalAttack) * getAbility(PhysicalAttackAttr);
        default:
            return 0;
    }
}

float MonsterAbilityContext::getMaxHp() const {
    const float maxHp = getAbility(MaxHp);
    return maxHp == 0 ? 1 : maxHp;
}

float MonsterAbilityContext::getTenacitySum() const {
    float sum = 0;
    // Relies on the tenacity enumerators being consecutive; one inserted between these two joins
    // the sum.
    for (auto type = static_cast<int32_t>(Tenacity_Stun); type <= static_cast<int32_t>(Tenacity_Shock);
         ++type) {
        sum += getAbility(MonsterAbilityType{type});
    }
    return sum;
}

} // namespace game
