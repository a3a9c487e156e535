#pragma once

#include "data/states/SkillBuffUnit.h"

namespace game {

// What changes abilities of a unit for a while: a state, or an operation of a skill.
class IMutableBuffDebuff {
public:
    virtual ~IMutableBuffDebuff() = default;
    virtual const List<SkillBuffUnit>& units() const = 0;
};

} // namespace game
