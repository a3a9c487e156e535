#include "battle/abilities/MonsterAbilityContext.h"

#include "records/units/MonsterInfo.h"

namespace game {

using enum MonsterAbilityType;

float MonsterAbilityContext::getAbility(MonsterAbilityType type) const {
    return type == None ? 0 : abilities_.GetValue(type).value;
}

float MonsterAbilityContext::getAttackPower(AttributeType attr) const {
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

// Units begin without abilities: they are not worked out yet.
void MonsterAbilityContext::Init(std::shared_ptr<MonsterInfo> info) {
    info_ = std::move(info);
    level_ = info_->level;
}

void MonsterAbilityContext::applyAndCalcAll() {}

void MonsterAbilityContext::addMutableBuffDebuff(std::span<const std::shared_ptr<MonsterState>>) {}

void MonsterAbilityContext::getAbility(MonsterAbilityType, float& point, float& rate) const {
    point = rate = 0;
}

float MonsterAbilityContext::GetAbilityWithOriginValue(MonsterAbilityType type, float& originValue) const {
    return originValue = getAbility(type);
}

int32_t MonsterAbilityContext::getMaxMp() const {
    return static_cast<int32_t>(getAbility(MaxMp));
}

float MonsterAbilityContext::getMaxHp() const {
    const float maxHp = getAbility(MaxHp);
    return maxHp == 0 ? 1 : maxHp;
}

float MonsterAbilityContext::getTenacitySum() const {
    float sum = 0;
    for (auto type = static_cast<int32_t>(Tenacity_Stun); type <= static_cast<int32_t>(Tenacity_Shock);
         ++type) {
        sum += getAbility(MonsterAbilityType{type});
    }
    return sum;
}

} // namespace game
