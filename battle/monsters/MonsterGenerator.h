#pragma once

#include <cstdint>
#include <memory>

namespace game {

class MonsterInfo;
class RaceType;

// Describes new units by their race, from which a battle can make them.
namespace MonsterGenerator {

// A unit that a skill summons for a team, at level 1 at least. It has its race's skills at level 1 if wanted.
// Null, and a log line, for a race without a row.
std::shared_ptr<MonsterInfo> generateSummon(uint64_t teamId, const RaceType& raceType, int32_t level,
                                            bool withSkill);

} // namespace MonsterGenerator
} // namespace game
