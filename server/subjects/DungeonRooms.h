#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "server/State.h"

namespace game {

// Parties that gather for a dungeon.
struct DungeonRooms {
    struct Room {
        std::string dungeonId;
        int32_t difficulty = 0;
        std::vector<uint64_t> members; // their team ids: the first one leads
        bool hasStarted = false;
    };
    std::map<uint64_t, Room> all;        // by their ids, which are also those of their battles' rooms
    uint64_t lastId = uint64_t{1} << 32; // those of parties are below

    Room* find(uint64_t id) {
        const auto found = all.find(id);
        return found == all.end() ? nullptr : &found->second;
    }
    // In which a character is; the end for none.
    auto of(uint64_t teamId) {
        return std::ranges::find_if(
            all, [=](const auto& room) { return std::ranges::count(room.second.members, teamId) > 0; });
    }
    void leave(uint64_t teamId) {
        for (auto& [id, room] : all) std::erase(room.members, teamId);
        std::erase_if(all, [](const auto& room) { return room.second.members.empty(); });
    }
};
inline const SharedState<DungeonRooms> dungeonRooms("dungeonrooms");

} // namespace game
