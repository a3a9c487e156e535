#pragma once

#include <cstdint>

#include "data/skills/SkillUpgradeCheckFlag.h"

namespace game {

class TeamInfo;

// How a character learns its skills, level by level, for skill points and gold.
namespace SkillLearning {

// The first check that forbids the next level of a skill, None when all allow it. The gold is not looked at.
SkillUpgradeCheckFlag check(const TeamInfo& team, int32_t skillType);
int32_t priceFrom(int32_t level); // of the next level, in gold; INT32_MAX for none
// Whether it can learn it and has the gold.
bool isPossible(const TeamInfo& team, int32_t skillType);
// Whether its points suffice for the next level of any skill. The gold is not looked at.
bool hasAny(const TeamInfo& team);
// Pays for the next level and has it then.
void learn(TeamInfo& team, int32_t skillType);
bool knowsAny(const TeamInfo& team); // skills or masteries
// Forgets all skills and masteries, which gives their points back. The slots for skills are empty then.
void forgetAll(TeamInfo& team);

} // namespace SkillLearning
} // namespace game
