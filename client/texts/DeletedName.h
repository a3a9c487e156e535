#pragma once

#include <string>

namespace game {

std::string deletedName(); // stands for the name of a character that no longer exists

} // namespace game
