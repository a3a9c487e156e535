#include "battle/skills/Skill.h"

#include "core/random/MersenneTwister.h"

namespace game {

bool Skill::checkChance(float chance) {
    if (chance <= 0) return false;
    ++randomIdx;
    return MersenneTwister::instance.NextFloat() < chance;
}

} // namespace game
