#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace game {

class RaceType;
class TeamInfo;
enum class ItemType : int32_t;

// A character with what all have at first. Storing it is up to the caller.
std::shared_ptr<TeamInfo> createCharacter(const std::string& name, const RaceType& race, int32_t level,
                                          const std::vector<ItemType>& costumes = {});

} // namespace game
