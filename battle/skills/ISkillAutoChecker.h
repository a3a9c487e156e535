#pragma once

#include <cstdint>

namespace game {

class Monster;

// Lets automatic play keep a skill back.
class ISkillAutoChecker {
public:
    virtual ~ISkillAutoChecker() = default;
    virtual bool Check(Monster& unit, int32_t skillType) = 0;
};

} // namespace game
