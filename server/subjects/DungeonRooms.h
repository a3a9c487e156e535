#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "server/State.h"

namespace game {

class NetMsgResult;

// Parties that gather for a dungeon, and all who gather for a showdown.
struct DungeonRooms {
    struct Room {
        std::string dungeonId;
        int32_t difficulty = 0;
        std::vector<uint64_t> members; // their team ids: the first one leads
        bool hasStarted = false;
        uint32_t startsAt = 0; // USec: by itself. 0 when who leads it decides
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
    // The others hear of it.
    void leave(GameServer& server, uint64_t teamId);
    static void tell(GameServer& server, const Room& room, const NetMsgResult& message);
};
inline const SharedState<DungeonRooms> dungeonRooms("dungeonrooms");

} // namespace game
