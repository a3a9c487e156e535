#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

namespace game {

// What a column of the servers' database holds, or a query is given for one.
using DbValue = std::variant<int32_t, uint32_t, int64_t, uint64_t, std::string, std::vector<uint64_t>>;

} // namespace game
