#pragma once

#include <exception>
#include <string_view>

namespace game {

// Logs three errors: what failed, why, and where that was thrown.
void logFailure(std::string_view what, const std::exception& e);

} // namespace game
