#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "records/team/TeamGenerator.h"

namespace game {

class TeamInfo;

// What a class begins with. The hero uses all of it by himself, even his first skill, until the player says
// no.
TeamGenerator::InitialTeam equipBeginner(uint64_t teamId, const std::string& name, const RaceType& race,
                                         int32_t level);

// Makes a character with what all begin with. The caller stores it.
std::shared_ptr<TeamInfo> createCharacter(const std::string& name, const RaceType& race, int32_t level,
                                          const std::vector<ItemType>& costumes = {});

} // namespace game
