#pragma once

#include <functional>
#include <string>

namespace game {

// Hears what happens in the sample game, line by line.
using Say = std::function<void(const std::string& line)>;

} // namespace game
