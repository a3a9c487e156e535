#pragma once

#include <functional>
#include <string_view>

#include "data/abilities/AttributeType.h"

namespace game {

class MonsterAbilityContext;
class SkillData;

// A value of a skill that its description may name.
struct SkillValue {
    struct Number {
        float number = 0;
        AttributeType attribute = AttributeType::NoDamage; // of damage: its icon stands before the number
    };
    static constexpr int AsAsked = -1;

    int places = 0; // decimals at most; AsAsked goes by the description
    bool percent = false;
    // Throws when the skill lacks what has the value.
    std::function<Number(const SkillData& skill, const MonsterAbilityContext& owner)> read;

    // Finds a value by its name with the braces. Null for an unknown one.
    static const SkillValue* find(std::string_view name);
};

} // namespace game
