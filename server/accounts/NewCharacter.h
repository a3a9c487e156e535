#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "records/team/TeamGenerator.h"

namespace game {

class TeamInfo;

// What a class begins with. Its hero uses all of that by himself, his first skill, too, until the player says
// no.
TeamGenerator::InitialTeam equipBeginner(uint64_t teamId, const std::string& name, const RaceType& race,
                                         int32_t level);

// A character with what all have at first. Storing it is up to the caller.
std::shared_ptr<TeamInfo> createCharacter(const std::string& name, const RaceType& race, int32_t level,
                                          const std::vector<ItemType>& costumes = {});

} // namespace game
