#pragma once

#include <string>

#include "core/values/Vec3.h"

namespace game {

class Monster;
class TeamInfo;

// What commands of game masters need. These throw when there is none.
namespace CommandTools {

Monster& hero();
TeamInfo& character();

Vec3 placeBeforeHero();   // where new units come
std::string listQuests(); // into the console's log; the answer is empty

} // namespace CommandTools
} // namespace game
