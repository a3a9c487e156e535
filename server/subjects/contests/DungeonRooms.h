#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "server/State.h"
#include "server/subjects/contests/Delays.h"
#include "server/subjects/contests/LostLead.h"

namespace game {

// Parties that gather for a dungeon, and stay together until they leave; all who gather for a showdown.
struct DungeonRooms {
    struct Invitation {
        int64_t when = 0;        // a tick; 0 for a member who has lost his line, and needs no new one
        uint64_t by = 0;         // a team id
        uint64_t connection = 0; // that has brought it
    };
    struct Room {
        std::string dungeonId;
        int32_t difficulty = 0;
        std::vector<uint64_t> members; // their team ids: the first one leads
        bool isPublic = true;          // else one must be invited
        bool isAutoStart = false;
        bool isDue = false;   // it has been filled, and begins by itself as soon as all can go
        bool hasGone = false; // nobody has come since they went, but who had lost his line
        std::map<uint64_t, Invitation> invited; // by team ids, the last one of each
        std::map<uint64_t, uint64_t> guests;    // whom a leader of it has invited, and which one
        std::set<uint64_t> sentAway;            // by who leads it: they come back by his invitation alone
        std::set<uint64_t> tired;               // have left it themselves: another one suits them better
        int64_t startsAt = 0;                   // the tick at which they go there; 0 while they wait
        int64_t waitsSince = 0; // the tick at which others have begun to wait for who leads it; 0 for nobody
        int64_t waited = 0;     // for so many ticks those before them, who have given up
        std::set<uint64_t> ready;
        Delays delays;
        LostLead lostLead;
        uint32_t gathersUntil = 0; // for a showdown, in USec: then they go by themselves. Else 0
        uint64_t battle = 0;       // where they have gone last

        bool isLed() const { return gathersUntil == 0; } // its first member decides when they go
        uint64_t master() const { return members.front(); }
        bool has(uint64_t teamId) const { return std::ranges::count(members, teamId) > 0; }
    };
    std::map<uint64_t, Room> all;        // by their ids
    uint64_t lastId = uint64_t{1} << 32; // also of their battles. Those of parties are below

    Room* find(uint64_t id) {
        const auto found = all.find(id);
        return found == all.end() ? nullptr : &found->second;
    }
    // The room whose members have set out for that battle last; null for none.
    const Room* ofBattle(uint64_t battle) const {
        const auto found =
            std::ranges::find(all, battle, [](const auto& room) { return room.second.battle; });
        return found == all.end() ? nullptr : &found->second;
    }
    // The room of a character; all.end() for none.
    auto of(uint64_t teamId) {
        return std::ranges::find_if(all, [=](const auto& room) { return room.second.has(teamId); });
    }
};
inline const SharedState<DungeonRooms> dungeonRooms("dungeonrooms");

} // namespace game
