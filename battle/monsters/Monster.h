#pragma once

#include <cstdint>
#include <memory>

#include "battle/monsters/MonsterAbilityContext.h"

namespace game {

class MonsterInfo;

// A unit in a battle: a character, monster, pet or other being that fights.
class Monster {
public:
    explicit Monster(std::shared_ptr<MonsterInfo> info);

    const std::shared_ptr<MonsterInfo> info;
    MonsterAbilityContext abilities;

    uint64_t getUid() const;
    int32_t Level() const;
    bool isPlayer() const;
    float maxHp() const { return abilities.getMaxHp(); }
    float maxMp() const { return abilities.getAbility(MonsterAbilityType::MaxMp); }
};

} // namespace game
