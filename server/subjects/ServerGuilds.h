#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <string_view>

namespace game {

// The guilds that meet in the arena of the servers. Whoever has none fights for the first one.
namespace ServerGuilds {

struct Guild {
    uint64_t id, mark;
    std::string_view name;
};
inline constexpr std::array<Guild, 2> all{{{0, 1, "Wanderers"}, {1, 2, "Night Watch"}}};

inline const Guild* find(std::string_view name) { // null for none
    const auto found = std::ranges::find(all, name, &Guild::name);
    return found == all.end() ? nullptr : &*found;
}

} // namespace ServerGuilds
} // namespace game
